import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import { ImageButton } from '../AppButton'

interface Props {
  onClose: () => void
  icon?: string
  class?: string
  children: ComponentChildren
}

/** A card in the middle of the screen with a close button below it. */
export const WithClose = ({
  onClose,
  icon = 'assets/icons/close_circular_translucent.png',
  class: look = '',
  children,
}: Props) => (
  <div class={`flex flex-col items-center gap-20 ${look}`}>
    {children}
    <ImageButton source={icon} label={tr('关闭')} imageSize={40} onTap={onClose} />
  </div>
)
