import type { Carousel } from './Carousel'

interface Props {
  carousel: Carousel<unknown>
  /** Its width and height. */
  class: string
}

/** The thin bar under a carousel that shows how many items there are, and which is in front. */
export function CarouselTrack({ carousel, class: look }: Props) {
  const count = carousel.items.value.length
  if (count < 2) return null
  return (
    <div class={`overflow-hidden rounded-full bg-white/20 ${look}`}>
      <div
        class="h-full rounded-full bg-white transition-transform duration-200 ease-in-out"
        style={{ width: `${100 / count}%`, transform: `translateX(${carousel.index.value * 100}%)` }}
      />
    </div>
  )
}
