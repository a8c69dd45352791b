import type { ComponentChildren } from 'preact'
import { leaveTop } from '../core/navigation'
import { tr } from '../core/translations'
import { ImageButton } from './AppButton'

interface Props {
  title?: ComponentChildren
  /** What a screen reader reads as the title, where tabs stand in its place. */
  heading?: string
  titleColor?: string
  /** Replaces the back button. */
  leading?: ComponentChildren
  showBack?: boolean
  onBack?: () => unknown
  actions?: ComponentChildren
  class?: string
}

/** The bar on top of a page: back, title, actions. The title stays in the middle whatever stands beside it. */
export const AppNavBar = ({
  title,
  heading,
  titleColor = '#fff',
  leading,
  showBack = true,
  onBack,
  actions,
  class: look = '',
}: Props) => (
  <header class={`shrink-0 pt-safe ${look}`} style={{ color: titleColor }}>
    {heading && <h1 class="sr-only top-0 left-0">{heading}</h1>}
    <div class="grid h-52 grid-cols-[1fr_minmax(0,auto)_1fr] items-center">
      <div class="flex pl-6">{leading ?? (showBack && <BackButton onTap={onBack} color={titleColor} />)}</div>
      {heading || !title ? (
        <div class="text-16 font-semibold">{title}</div>
      ) : (
        <h1 class="truncate text-16 font-semibold">{title}</h1>
      )}
      <div class="flex justify-end pr-10 whitespace-nowrap">{actions}</div>
    </div>
  </header>
)

export const BackButton = ({ onTap = () => leaveTop(), color = '#fff' }: { onTap?: () => unknown; color?: string }) => (
  <ImageButton source="assets/icons/nav_back.png" label={tr('返回')} imageColor={color} onTap={onTap} />
)
