/** No longer than a layer takes to move in: from then on, whatever is on it answers to a tap. */
const QUICK_MS = 300
const NEAR_PX = 24

const layerOf = (target: EventTarget | null) => (target as Element).closest<HTMLElement>('.panel-overlay, .layer')

const isOver = (layer: HTMLElement | null, other: HTMLElement | null) =>
  Boolean(layer && other && (other.contains(layer) || Number(layer.style.zIndex) > Number(other.style.zIndex)))

/**
 * Drops taps that were meant for something else:
 * - lifting a finger that was held until a menu opened under it;
 * - the second tap of a quick finger, where the first has closed the sheet or panel that both were meant for, or has
 *   opened something over it, or was on a button that takes only one (`takesOneTap`).
 * Who taps a page's arrow twice still goes back twice.
 */
export function ignoreStrayTaps(): () => void {
  let last: { x: number; y: number; ms: number; layer: HTMLElement | null; isOnly: boolean } | null = null
  let pressed: HTMLElement | null = null
  const press = ({ target }: PointerEvent) => {
    pressed = layerOf(target)
  }
  const click = (event: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: ms } = event
    const layer = layerOf(event.target)
    const isByFinger = event.detail > 0 // a key presses nothing
    const isSecond = last && ms - last.ms < QUICK_MS && Math.hypot(x - last.x, y - last.y) < NEAR_PX
    // Keys are meant for what has the focus, however soon they come.
    const hasJustCome = isByFinger && isSecond && isOver(layer, last!.layer)
    const isMeantForLast = isSecond && last!.layer !== layer && (last!.layer?.dataset.look !== 'page' || hasJustCome)
    const isOnly = (event.target as Element).closest('[data-takes-one-tap]') !== null
    const isOneTooMany = isSecond && (isOnly || last!.isOnly)
    // What a sheet has covered keeps the focus until the next frame: a held key would open a second one.
    const isCovered = (event.target as Element).closest('[inert]')
    if ((isByFinger && pressed !== layer) || isMeantForLast || isOneTooMany || isCovered) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = { x, y, ms, layer, isOnly }
  }
  /** Whoever walks on by keys means what they come to, however soon. */
  const walk = ({ key }: KeyboardEvent) => {
    if (key === 'Tab') last = null
  }
  /** Who has written something since their last tap means the next one. */
  const write = ({ inputType }: Partial<InputEvent>) => {
    if (inputType) last = null
  }
  const life = new AbortController()
  addEventListener('input', write, { capture: true, signal: life.signal })
  addEventListener('pointerdown', press, { capture: true, signal: life.signal })
  addEventListener('keydown', walk, { capture: true, signal: life.signal })
  addEventListener('click', click, { capture: true, signal: life.signal })
  return () => life.abort()
}
