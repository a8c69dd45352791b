/*
 * Turns pointer events on a button over the photos into calls on them: `hold` when a touch becomes
 * a swipe, `move` for each step after it, `letGo` at the end. A touch that never became a swipe
 * ends as a click and opens the photos.
 */
import { useEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { PersonPhotos } from './PersonPhotos'

/** Before that a touch may still be a tap, or move the page. */
const SLOP = 8
const STILL_AFTER_MS = 60
const HEARD = ['pointerdown', 'pointermove', 'pointerup', 'pointercancel', 'lostpointercapture'] as const

/** Lies over the photos: a finger swipes them here, and a tap opens them. */
export function PhotoHandle({ photos }: { photos: PersonPhotos }) {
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
      // Other fingers are ignored. `finger` is null after the first ending event, so a following
      // 'lostpointercapture' does not let go twice.
      if (finger?.id !== id || type === 'pointerdown') return
      const way = x - finger.x
      if (type !== 'pointermove') {
        if (wasSwiped.current) photos.letGo(ms - finger.ms > STILL_AFTER_MS ? 0 : finger.speed)
        finger = null
        return
      }
      // Until the swipe begins `finger` stays at the starting point: 10 pixels across and 12 down
      // is still no swipe.
      if (wasSwiped.current) photos.move(way / element.clientWidth)
      else if (Math.abs(way) < SLOP || Math.abs(way) < Math.abs(y - finger.y)) return
      else {
        wasSwiped.current = true
        element.setPointerCapture(id)
        photos.hold()
      }
      finger = { id, x, y, ms, speed: way / Math.max(1, ms - finger.ms) }
    }
    for (const name of HEARD) element.addEventListener(name, hear, { signal: life.signal })
    return () => life.abort()
  }, [photos])

  return (
    <button
      ref={handle}
      type="button"
      class="photo-handle"
      aria-label={tr('查看照片')}
      disabled={photos.urls.value.length === 0}
      onClick={() => {
        // A click can follow a swipe and must not open anything. The reset lets a later keyboard
        // click, which has no 'pointerdown', through.
        if (!wasSwiped.current) photos.open()
        wasSwiped.current = false
      }}
    />
  )
}
