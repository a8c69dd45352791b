import { useEffect, useRef } from 'preact/hooks'
import type { Carousel } from './Carousel'

/** Before that a touch may still be a tap, or move the page. */
const SLOP = 8
const STILL_AFTER_MS = 60
const HEARD = ['pointerdown', 'pointermove', 'pointerup', 'pointercancel', 'lostpointercapture'] as const

interface Props {
  carousel: Carousel<unknown>
  label: string
  /** Opens what is in front. */
  onTap: () => void
}

/** Lies over a carousel, or apart from it: a finger swipes the items here, arrows turn them, and a tap opens one. */
export function SwipeHandle({ carousel, label, onTap }: Props) {
  const handle = useRef<HTMLButtonElement>(null)
  const wasSwiped = useRef(false)

  useEffect(() => {
    const element = handle.current!
    const life = new AbortController()
    let finger: { id: number; x: number; y: number; ms: number; speed: number } | null = null

    const hear = ({ type, pointerId: id, clientX: x, clientY: y, timeStamp: ms }: PointerEvent) => {
      if (type === 'pointerdown' && !finger) {
        wasSwiped.current = false
        finger = { id, x, y, ms, speed: 0 }
      }
      if (finger?.id !== id || type === 'pointerdown') return
      const distance = (x - finger.x) / element.clientWidth
      if (type !== 'pointermove') {
        if (wasSwiped.current) carousel.letGo(ms - finger.ms > STILL_AFTER_MS ? 0 : finger.speed)
        finger = null
        return
      }
      if (wasSwiped.current) carousel.move(distance)
      else if (Math.abs(x - finger.x) < Math.max(SLOP, Math.abs(y - finger.y))) return
      else {
        wasSwiped.current = true
        element.setPointerCapture(id)
        carousel.hold()
      }
      finger = { id, x, y, ms, speed: distance / Math.max(1, ms - finger.ms) }
    }
    for (const name of HEARD) element.addEventListener(name, hear, { signal: life.signal })
    return () => life.abort()
  }, [carousel])

  return (
    <button
      ref={handle}
      type="button"
      // Up and down belongs to the page.
      class="absolute inset-0 size-full touch-pan-y touch-pinch-zoom"
      aria-label={label}
      disabled={carousel.items.value.length === 0}
      onKeyDown={(event) => {
        const by = ({ ArrowLeft: -1, ArrowRight: 1 } as const)[event.key]
        if (!by) return
        event.preventDefault()
        carousel.turn(by)
      }}
      onClick={() => {
        if (!wasSwiped.current) onTap()
        wasSwiped.current = false
      }}
    />
  )
}
