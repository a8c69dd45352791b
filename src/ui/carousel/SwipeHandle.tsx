import { useEffect, useRef } from 'preact/hooks'
import { followFinger } from '../followFinger'
import type { Carousel } from './Carousel'

interface Props {
  carousel: Carousel<unknown>
  label: string
  /** Opens what is in front. */
  onTap: () => void
}

/** Lies over a carousel, or apart from it: a finger swipes the items here, arrows turn them, and a tap opens one. */
export function SwipeHandle({ carousel, label, onTap }: Props) {
  const handle = useRef<HTMLButtonElement>(null)

  useEffect(() => {
    const element = handle.current!
    return followFinger(element, {
      direction: 'sideways',
      onTake: () => carousel.hold(),
      onMove: ({ stepX }) => carousel.move(stepX / element.clientWidth),
      onLetGo: ({ x: speed }) => carousel.letGo(speed / element.clientWidth),
    })
  }, [carousel])

  return (
    <button
      ref={handle}
      type="button"
      // Up and down belongs to the page.
      class="absolute inset-0 size-full touch-pan-y touch-pinch-zoom"
      aria-label={label}
      disabled={carousel.items.value.length === 0}
      onFocus={({ currentTarget }) => {
        carousel.isRead = currentTarget.matches(':focus-visible')
      }}
      onBlur={() => {
        carousel.isRead = false
      }}
      onKeyDown={(event) => {
        const by = ({ ArrowLeft: -1, ArrowRight: 1 } as const)[event.key]
        if (!by) return
        event.preventDefault()
        carousel.turn(by)
      }}
      onClick={onTap}
    />
  )
}
