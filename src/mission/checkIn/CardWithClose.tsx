import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'

interface Props {
  title: string
  onClose: () => void
  children: ComponentChildren
}

/** A warm card with its title on top, and the way out below it. */
export const CardWithClose = ({ title, onClose, children }: Props) => (
  <div class="flex flex-col items-center gap-20">
    <section class="w-scaled-300 rounded-24 bg-linear-to-b from-[#ffb27a] via-[#fff1e3] via-45% to-white px-14 pt-20 pb-20 text-page">
      <h2 class="mb-16 text-center text-20 font-semibold text-[#7a2e0c]">{title}</h2>
      {children}
    </section>
    <ImageButton
      source="assets/icons/close_circular_translucent.png"
      label={tr('关闭')}
      class="size-44"
      imageSize={40}
      onTap={onClose}
    />
  </div>
)
