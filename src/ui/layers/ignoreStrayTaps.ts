const QUICK_MS = 350
const NEAR = 24
/** So long a page takes to come in. */
const ENTERING_MS = 300

const layerOf = (target: EventTarget | null) => (target as Element).closest<HTMLElement>('.panel-overlay, .layer')

const isOver = (layer: HTMLElement | null, other: HTMLElement | null) =>
  Boolean(layer && other && (other.contains(layer) || Number(layer.style.zIndex) > Number(other.style.zIndex)))

/**
 * Taps that were meant for something else. A finger that holds a comment until a menu opens below it presses nothing
 * there when it lifts. The second tap of a quick finger was meant for the sheet or panel that the first has closed, and
 * not for what lies below it; nor does it buy the same thing again. Nor was it meant for what the first has opened, which
 * a slow phone shows before it passes the second one on. Who taps a page's arrow twice goes back twice.
 */
export function ignoreStrayTaps(): () => void {
  let last: { x: number; y: number; ms: number; layer: HTMLElement | null } | null = null
  let pressed: HTMLElement | null = null
  const press = ({ target }: PointerEvent) => {
    pressed = layerOf(target)
  }
  const hear = (event: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: ms } = event
    const layer = layerOf(event.target)
    const isByFinger = event.detail > 0 // a key presses nothing
    const isSecond = last && ms - last.ms < QUICK_MS && Math.hypot(x - last.x, y - last.y) < NEAR
    // Keys are meant for what has the focus, however soon they come.
    const hasJustCome = isByFinger && isSecond && ms - last!.ms < ENTERING_MS && isOver(layer, last!.layer)
    const isMeantForLast = isSecond && last!.layer !== layer && (last!.layer?.dataset.look !== 'page' || hasJustCome)
    const buysAgain = isSecond && (event.target as Element).closest('[data-takes-one-tap]')
    // What a sheet has covered keeps the focus until the next frame: a held key would open a second one.
    const isCovered = (event.target as Element).closest('[inert]')
    if ((isByFinger && pressed !== layer) || isMeantForLast || buysAgain || isCovered) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = { x, y, ms, layer }
  }
  const life = new AbortController()
  addEventListener('pointerdown', press, { capture: true, signal: life.signal })
  addEventListener('click', hear, { capture: true, signal: life.signal })
  return () => life.abort()
}
