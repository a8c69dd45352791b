import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  label: string
  /** Null: it can't be tapped now. Without it the row is no button, and may hold a switch. */
  onTap?: (() => unknown) | null
  hasArrow?: boolean
  /** Stands at the end of the row. */
  children?: ComponentChildren
}

export function SettingsRow({ label, onTap, hasArrow, children }: Props) {
  const content = (
    <>
      <span class="shrink-0 grow text-start large:shrink">{label}</span>
      {children}
      {hasArrow && (
        <AppImage class="shrink-0" source="assets/icons/nav_push.png" width={14} height={14} color="#94949f" />
      )}
    </>
  )
  if (onTap === undefined) return <div class="flex h-64 items-center gap-8 text-16">{content}</div>
  return (
    <AppButton class="h-64 w-full gap-8 text-16" onTap={onTap}>
      {content}
    </AppButton>
  )
}
