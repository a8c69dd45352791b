/*
 * Connects the pure arithmetic of floatPlace to a real element, a finger, the keyboard and the
 * store. Two places are kept apart: home, which the person chose and which is stored, and place,
 * where the window stands now. A drag changes place, and letting go makes a new home from it.
 * Focus and size changes move only place, so the window returns home afterwards.
 */
import { ScreenMetrics } from '../../core/device'
import { LocalStore } from '../../core/LocalStore'
import { followFinger } from '../../ui/followFinger'
import {
  type Bounds,
  draggedPlace,
  type FloatPlace,
  placeAtNearerSide,
  placeBesideField,
  readPlace,
  visiblePlace,
  writePlace,
} from './floatPlace'

const GLIDE: KeyframeAnimationOptions = { duration: 300, easing: 'cubic-bezier(0.215, 0.61, 0.355, 1)' }

/** Puts the float window where it stood last, and lets a finger move it. Returns what removes the listeners. */
export function makeFloatWindowMovable(element: HTMLElement): () => void {
  // Places are measured from this ancestor, so the element must be laid out when the function is
  // called.
  const app = element.offsetParent!
  const bounds = (): Bounds => ({ ...ScreenMetrics, width: app.clientWidth, height: app.clientHeight })
  /** Where the person has put it. A keyboard may push it off for a while. */
  let home = readPlace(LocalStore.get('room_float_position'), bounds())
  let place = home
  /** Where it stood when a finger took it. */
  let takenFrom: FloatPlace | null = null
  // Set only for the glide after a drag. Until it ends, no finger can take the window and nothing
  // else moves it.
  let glide: Animation | null = null

  const show = (next: FloatPlace) => {
    place = next
    element.style.translate = `${place.x}px ${place.y}px`
  }
  // The old translate is read before show overwrites it. The style holds the goal at once, so the
  // window stays there when the animation ends.
  const glideTo = (next: FloatPlace) => {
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
    // Starts from home rather than place, so that leaving the field brings the window back.
    const field = document.activeElement
    const rest = visiblePlace(home, bounds())
    if (!field?.matches('input, textarea')) return rest
    const { top, bottom } = field.getBoundingClientRect()
    // Field positions are relative to the viewport; subtracting the app's top makes them
    // comparable with places.
    const above = app.getBoundingClientRect().top
    return placeBesideField(rest, { top: top - above, bottom: bottom - above }, bounds())
  }
  const makeWay = () => {
    const next = placeOfRest()
    if (!takenFrom && !glide && next.y !== place.y) glideTo(next)
  }

  const stopFollowing = followFinger(element, {
    direction: 'anywhere',
    isFree: () => !glide,
    onTake: () => (takenFrom = place),
    // The finger's offset is added to where the drag began: taken at 269 and moved by -100, x
    // becomes 169.
    onMove: ({ x, y }) => show(draggedPlace({ x: takenFrom!.x + x, y: takenFrom!.y + y }, bounds())),
    onLetGo() {
      takenFrom = null
      comeToRest()
    },
  })

  const life = new AbortController()
  const { signal } = life
  document.addEventListener('focusin', makeWay, { signal })
  document.addEventListener('focusout', makeWay, { signal })
  // A resize moves the window at once, without a glide, but leaves a drag or a running glide
  // alone.
  const sizes = new ResizeObserver(() => takenFrom || glide || show(placeOfRest()))
  sizes.observe(app)
  show(placeOfRest())
  return () => {
    stopFollowing()
    life.abort()
    sizes.disconnect()
  }
}
