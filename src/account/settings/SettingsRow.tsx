import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  label: string
  onTap?: (() => unknown) | null
  hasArrow?: boolean
  /** Stands at the end of the row. The row is a button: no other button or switch may stand in it. */
  children?: ComponentChildren
}

export const SettingsRow = ({ label, onTap, hasArrow, children }: Props) => (
  <AppButton class="h-64 w-full gap-8 text-16" onTap={onTap}>
    <span class="shrink-0 grow text-start">{label}</span>
    {children}
    {hasArrow && (
      <AppImage class="shrink-0" source="assets/icons/nav_push.png" width={14} height={14} color="#94949f" />
    )}
  </AppButton>
)
