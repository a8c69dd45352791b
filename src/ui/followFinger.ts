/**
 * Follows a finger, or the mouse, that pulls `element`. From the first step on it is no tap on what lies under it.
 * Returns what ends the listening.
 */
export function followFinger(element: HTMLElement, follower: Follower): () => void {
  const isOnItsWay = leads[follower.direction]
  let finger: { id: number; x: number; y: number; speed: FingerSpeed; pull: Pull | null } | null = null

  const touch = ({ pointerId: id, clientX: x, clientY: y, timeStamp, button, isPrimary, target }: PointerEvent) => {
    if (!isPrimary || button !== 0 || follower.isFree?.(target as Element) === false) return
    finger = { id, x, y, speed: new FingerSpeed(), pull: null }
    finger.speed.note(x, y, timeStamp)
    follower.onTouch?.()
  }

  const move = ({ pointerId, clientX, clientY, timeStamp, buttons }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    // A mouse that left at once was let go elsewhere, which nobody told.
    if (buttons === 0) return leave()
    finger.speed.note(clientX, clientY, timeStamp)
    const [x, y] = [clientX - finger.x, clientY - finger.y]
    if (!finger.pull) {
      const far = Math.hypot(x, y)
      if (far <= SLOP) return
      if (!isOnItsWay(x, y)) return leave()
      finger.pull = { x: 0, y: 0, stepX: 0, stepY: 0 }
      // What it pulls sets out from where it lies, and not with a jump.
      finger.x += (x / far) * SLOP
      finger.y += (y / far) * SLOP
      element.setPointerCapture(pointerId)
      follower.onTake?.()
    }
    const [before, now] = [finger.pull, { x: clientX - finger.x, y: clientY - finger.y }]
    finger.pull = { ...now, stepX: now.x - before.x, stepY: now.y - before.y }
    follower.onMove(finger.pull)
  }

  const leave = () => {
    finger = null
    follower.onGone?.()
  }

  const end = ({ pointerId, timeStamp, type }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    const { pull, speed } = finger
    leave()
    if (!pull) return
    // The browser sends a click after a pull as well.
    element.addEventListener('click', ignore, { capture: true, once: true })
    setTimeout(() => element.removeEventListener('click', ignore, { capture: true }))
    follower.onLetGo?.(speed.at(timeStamp), type === 'pointerup')
  }
  const ignore = (event: Event) => event.stopPropagation()

  const keepStill = (event: TouchEvent) => {
    const { clientX, clientY } = event.touches[0]!
    if (event.cancelable && finger && (finger.pull || isOnItsWay(clientX - finger.x, clientY - finger.y)))
      event.preventDefault()
  }

  const life = new AbortController()
  const { signal } = life
  element.addEventListener('pointerdown', touch, { signal })
  element.addEventListener('pointermove', move, { signal })
  element.addEventListener('pointerup', end, { signal })
  element.addEventListener('pointercancel', end, { signal })
  // What lies inside loses the finger to this element, which is no end.
  element.addEventListener('lostpointercapture', (event) => event.target === element && end(event), { signal })
  if (follower.stopsScrolling) element.addEventListener('touchmove', keepStill, { signal, passive: false })
  return () => life.abort()
}

/** A finger that moves less, in pixels, may still tap or hold something. */
export const SLOP = 10
/**
 * A finger that rests so long holds what lies under it. Judge that by the events' time stamps as well: a busy page hears
 * that the finger moves or lifts before its own timer.
 */
export const HELD_MS = 500
/** A speed is measured over this time: single steps differ too much, and who holds still for so long throws nothing. */
const RECENT_MS = 100

/** How fast a finger is. */
export class FingerSpeed {
  private trail: readonly { x: number; y: number; ms: number }[] = []

  note(x: number, y: number, ms: number) {
    this.trail = [...this.recent(ms), { x, y, ms }]
  }

  /** In pixels a millisecond, to the right and down. */
  at(ms: number) {
    const [first, last] = [this.recent(ms)[0]!, this.trail.at(-1)!]
    const past = Math.min(RECENT_MS, Math.max(1, ms - first.ms))
    return { x: (last.x - first.x) / past, y: (last.y - first.y) / past }
  }

  /** Begins with the place where the finger was before: there it still stood when this time began. */
  private recent = (now: number) =>
    this.trail.slice(
      Math.max(
        0,
        this.trail.findLastIndex(({ ms }) => now - ms >= RECENT_MS),
      ),
    )
}

const leads = {
  anywhere: () => true,
  sideways: (x: number, y: number) => Math.abs(x) > Math.abs(y),
  upOrDown: (x: number, y: number) => Math.abs(y) > Math.abs(x),
  down: (x: number, y: number) => y > Math.abs(x),
}

/** Where a finger has taken something, in pixels to the right and down. */
export interface Pull {
  x: number
  y: number
  /** Since the last call. */
  stepX: number
  stepY: number
}

interface Follower {
  /** A finger that sets out in another direction is left to the page. */
  direction: keyof typeof leads
  /** Whether a finger that touches this may pull. */
  isFree?: (touched: Element) => boolean
  /** What scrolls under the finger stays where it is while that pulls. */
  stopsScrolling?: boolean
  /** A finger has come down: it may still tap. */
  onTouch?: () => void
  /** It begins to pull. */
  onTake?: () => void
  onMove: (pull: Pull) => void
  /** It has let go, at this speed in pixels a millisecond. `isLifted`: false when the browser took it away. */
  onLetGo?: (speed: { x: number; y: number }, isLifted: boolean) => void
  /** It has gone, whether it pulled or not. */
  onGone?: () => void
}
