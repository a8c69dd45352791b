import './button.css'
import type { ComponentChildren } from 'preact'
import { AppImage } from './picture/AppImage'

interface Props {
  /** Without it the button shows disabled. */
  onTap?: (() => unknown) | null
  class?: string
  /** For a button without words. */
  label?: string
  /**
   * The second tap of a quick finger does nothing, here or on what has come in its place: it would cost something, or
   * mean something else by then.
   */
  takesOneTap?: boolean
  /** For one of several things to choose: whether it is chosen. */
  isChosen?: boolean
  children?: ComponentChildren
}

/** The app's one button. Its look is its class; its answer to a finger is always the same. */
export const AppButton = ({ onTap, class: look = '', label, isChosen, takesOneTap, children }: Props) => (
  <button
    type="button"
    class={`app-button ${look}`}
    aria-label={label}
    data-takes-one-tap={takesOneTap}
    aria-pressed={isChosen}
    disabled={!onTap}
    onClick={(event) => {
      // In a row that can be tapped itself, the button answers alone.
      event.stopPropagation()
      void onTap?.()
    }}
  >
    {children}
  </button>
)

/** The filled button for the main action of a page. */
export const MainButton = ({ class: look = '', ...props }: Omit<Props, 'takesOneTap'>) => (
  <AppButton class={`h-48 rounded-24 bg-accent px-24 text-16 font-medium text-white ${look}`} takesOneTap {...props} />
)

interface ImageProps {
  source: string
  onTap?: (() => unknown) | null
  label: string
  class?: string
  imageSize?: number
  imageColor?: string
  takesOneTap?: boolean
}

/** A button that is a picture. */
export const ImageButton = ({
  source,
  onTap,
  label,
  class: look = 'size-40',
  imageSize = 24,
  imageColor,
  takesOneTap,
}: ImageProps) => (
  <AppButton class={look} onTap={onTap} label={label} takesOneTap={takesOneTap}>
    <AppImage source={source} width={imageSize} height={imageSize} color={imageColor} />
  </AppButton>
)
