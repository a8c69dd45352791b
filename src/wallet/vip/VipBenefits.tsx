/*
 * Shows the privileges as a row that snaps while it scrolls, with arrows and a line of dots. The
 * scroll position leads: swipes and arrows both only move the row, and its scroll event then works
 * out which item is in front. Arrows and dots are drawn from that number.
 */
import { useRef, useState } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { VipCardBenefitModel } from '../../models/vip'
import { ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

/** A row of privileges to swipe through, with one in the middle. It moves by scroll snapping alone. */
export const VipBenefits = ({ benefits }: { benefits: readonly VipCardBenefitModel[] }) => {
  const row = useRef<HTMLUListElement>(null)
  const [front, setFront] = useState(0)
  // Measured anew on each use, so a change of layout does no harm. It needs at least one item in
  // the row and takes all of them to be equally wide.
  const widthOfOne = () => (row.current!.firstElementChild as HTMLElement).offsetWidth
  // Does not set `front` itself; the scroll events do. With items 120 wide, item 2 lies at 240,
  // and `front` becomes 2 once the row has passed 180.
  const turnTo = (at: number) => row.current!.scrollTo({ left: at * widthOfOne(), behavior: 'smooth' })
  // `in` asks whether the array has that index, so there is no arrow to -1 before the first item
  // or past the last. Both arrows use one picture, turned by `look` for the right side.
  const arrow = (at: number, label: string, look: string) =>
    at in benefits && (
      <div class={`absolute top-50 ${look}`}>
        <ImageButton
          class="size-44"
          source="assets/images/vip/vip_arrow_left.png"
          imageSize={32}
          label={label}
          onTap={() => turnTo(at)}
        />
      </div>
    )
  return (
    <section class="relative mt-8 mb-16 shrink-0" aria-label={tr('会员特权')}>
      <ul
        ref={row}
        class="vip-benefits scroll-row"
        tabIndex={0}
        onScroll={() => setFront(Math.round(row.current!.scrollLeft / widthOfOne()))}
      >
        {benefits.map(({ title, desc, icon }) => (
          <li key={title}>
            <AppImage class="rounded-24" source={icon} width={88} height={88} />
            <b class="mt-8 text-14 font-semibold">{title}</b>
            <span class="mt-4 line-clamp-2 text-12 leading-15">{desc}</span>
          </li>
        ))}
      </ul>
      {arrow(front - 1, tr('上一个'), 'left-12')}
      {arrow(front + 1, tr('下一个'), 'right-12 rotate-180')}
      <div class="mt-4 flex h-4 justify-center gap-4">
        {benefits.map(({ title }, at) => (
          <span
            key={title}
            class={`rounded-2 bg-[#791901] transition-[width] ${at === front ? 'w-12 opacity-70' : 'w-4 opacity-25'}`}
          />
        ))}
      </div>
    </section>
  )
}
