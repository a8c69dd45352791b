import type { ComponentChildren } from 'preact'
import { WithClose } from '../../ui/layers/WithClose'

interface Props {
  title: string
  onClose: () => void
  children: ComponentChildren
}

/** A light card with a title, and a round button below it that closes it. */
export const CardWithClose = ({ title, onClose, children }: Props) => (
  <WithClose onClose={onClose}>
    <section class="w-scaled-300 rounded-24 bg-linear-to-b from-[#ffb27a] via-[#fff1e3] via-45% to-white px-14 pt-20 pb-20 text-page">
      <h2 class="mb-16 text-center text-20 font-semibold text-[#7a2e0c]">{title}</h2>
      {children}
    </section>
  </WithClose>
)
