import { FingerSpeed } from '../followFinger'

/** Listens to fingers, mouse and wheel on an element that is dragged and zoomed. Returns what ends it. */
export function followFingers(element: HTMLElement, { onHold, onStep, onRelease }: Listener): () => void {
  const fingers = new Map<number, { x: number; y: number }>()
  let speed = new FingerSpeed()
  /** How far they have come together. */
  let come = { x: 0, y: 0 }
  let middle = { x: 0, y: 0 }
  let heldSince = 0

  // Once for each touch: a frame in which fingers move has nothing to measure.
  const measure = () => {
    const { left, top, width, height } = element.getBoundingClientRect()
    middle = { x: left + width / 2, y: top + height / 2 }
  }
  const fromMiddle = (event: MouseEvent) => ({ x: event.clientX - middle.x, y: event.clientY - middle.y })
  const grip = () => {
    const [one, other = one] = [...fingers.values()]
    return {
      x: (one!.x + other!.x) / 2,
      y: (one!.y + other!.y) / 2,
      spread: Math.hypot(one!.x - other!.x, one!.y - other!.y) || 1,
    }
  }

  const down = (event: PointerEvent) => {
    if (event.button !== 0) return
    element.setPointerCapture(event.pointerId)
    if (fingers.size === 0) {
      measure()
      heldSince = event.timeStamp
      onHold()
    }
    fingers.set(event.pointerId, fromMiddle(event))
    speed = new FingerSpeed()
    speed.note(come.x, come.y, event.timeStamp)
  }
  const move = (event: PointerEvent) => {
    if (!fingers.has(event.pointerId)) return
    const before = grip()
    fingers.set(event.pointerId, fromMiddle(event))
    const now = grip()
    const [dx, dy] = [now.x - before.x, now.y - before.y]
    come = { x: come.x + dx, y: come.y + dy }
    speed.note(come.x, come.y, event.timeStamp)
    onStep({ dx, dy, zoom: now.spread / before.spread, x: now.x, y: now.y }, fingers.size)
  }
  const up = (event: PointerEvent) => {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return
    const { x, y } = speed.at(event.timeStamp)
    onRelease(x, y, event.timeStamp - heldSince)
  }
  const wheel = (event: WheelEvent) => {
    event.preventDefault()
    if (fingers.size === 0) measure()
    const zoom = Math.exp(-event.deltaY * (event.ctrlKey ? PINCH_ZOOM : WHEEL_ZOOM))
    onStep({ dx: 0, dy: 0, zoom, ...fromMiddle(event) }, fingers.size)
    if (fingers.size === 0) onRelease(0, 0, 0)
  }

  const life = new AbortController()
  const listening = { signal: life.signal, passive: false }
  element.addEventListener('pointerdown', down, listening)
  element.addEventListener('pointermove', move, listening)
  element.addEventListener('pointerup', up, listening)
  element.addEventListener('pointercancel', up, listening)
  element.addEventListener('wheel', wheel, listening)
  return () => life.abort()
}

/** One movement of one or two fingers, or of the wheel. */
export interface FingerStep {
  dx: number
  dy: number
  /** By how much the fingers moved apart; 1: they kept their distance. */
  zoom: number
  /** The point between the fingers, from the middle of the element. */
  x: number
  y: number
}

interface Listener {
  /** The first finger is down. */
  onHold(): void
  /** `fingers` is 0 for the wheel. */
  onStep(step: FingerStep, fingers: number): void
  /** The last finger has been lifted, at this speed in pixels a millisecond, and so long after the first came down. */
  onRelease(speedX: number, speedY: number, heldMs: number): void
}

const WHEEL_ZOOM = 0.002
// A trackpad's pinch comes as a wheel with "ctrl", in small steps.
const PINCH_ZOOM = 0.01
