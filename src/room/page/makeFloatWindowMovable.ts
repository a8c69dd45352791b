import { ScreenMetrics } from '../../core/device'
import { LocalStore } from '../../core/LocalStore'
import {
  type Bounds,
  draggedPlace,
  type Place,
  placeAtNearerSide,
  placeBesideField,
  readPlace,
  visiblePlace,
  writePlace,
} from './floatPlace'

/** A finger that moves less is still tapping. */
const SLOP = 6
const GLIDE: KeyframeAnimationOptions = { duration: 300, easing: 'cubic-bezier(0.215, 0.61, 0.355, 1)' }

/** Puts the float window where it stood last, and lets a finger move it. Returns what removes the listeners. */
export function makeFloatWindowMovable(element: HTMLElement): () => void {
  const app = element.offsetParent!
  const bounds = (): Bounds => ({ ...ScreenMetrics, width: app.clientWidth, height: app.clientHeight })
  /** Where the person has put it. A keyboard may push it off for a while. */
  let home = readPlace(LocalStore.get('room_float_position'), bounds())
  let place = home
  let finger: { id: number; x: number; y: number; from: Place; isDragging: boolean } | null = null
  let glide: Animation | null = null

  const show = (next: Place) => {
    place = next
    element.style.translate = `${place.x}px ${place.y}px`
  }
  const glideTo = (next: Place) => {
    const from = element.style.translate
    show(next)
    return element.animate([{ translate: from }, { translate: element.style.translate }], GLIDE)
  }
  const comeToRest = () => {
    home = placeAtNearerSide(place, bounds())
    glide = glideTo(home)
    glide.onfinish = () => {
      glide = null
      LocalStore.put('room_float_position', writePlace(home))
    }
  }
  /** Where it stands while no finger moves it. */
  const placeOfRest = () => {
    const field = document.activeElement
    const rest = visiblePlace(home, bounds())
    if (!field?.matches('input, textarea')) return rest
    const { top, bottom } = field.getBoundingClientRect()
    const above = app.getBoundingClientRect().top
    return placeBesideField(rest, { top: top - above, bottom: bottom - above }, bounds())
  }
  const makeWay = () => {
    const next = placeOfRest()
    if (!finger && !glide && next.y !== place.y) glideTo(next)
  }

  const down = ({ pointerId: id, clientX: x, clientY: y, isPrimary }: PointerEvent) => {
    if (isPrimary && !glide) finger = { id, x, y, from: place, isDragging: false }
  }
  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    const [dx, dy] = [clientX - finger.x, clientY - finger.y]
    if (!finger.isDragging && Math.hypot(dx, dy) < SLOP) return
    if (!finger.isDragging) element.setPointerCapture(pointerId)
    finger.isDragging = true
    show(draggedPlace({ x: finger.from.x + dx, y: finger.from.y + dy }, bounds()))
  }
  const up = ({ pointerId }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    if (finger.isDragging) {
      comeToRest()
      element.addEventListener('click', ignore, { capture: true, once: true })
      setTimeout(() => element.removeEventListener('click', ignore, { capture: true }))
    }
    finger = null
  }
  // The browser sends a click after a drag as well.
  const ignore = (event: Event) => event.stopPropagation()

  const life = new AbortController()
  const { signal } = life
  element.addEventListener('pointerdown', down, { signal })
  element.addEventListener('pointermove', move, { signal })
  element.addEventListener('pointerup', up, { signal })
  element.addEventListener('pointercancel', up, { signal })
  document.addEventListener('focusin', makeWay, { signal })
  document.addEventListener('focusout', makeWay, { signal })
  const sizes = new ResizeObserver(() => finger || glide || show(placeOfRest()))
  sizes.observe(app)
  show(placeOfRest())
  return () => {
    life.abort()
    sizes.disconnect()
  }
}
