const QUICK_MS = 350
const NEAR = 24

/**
 * The second tap of a quick finger was meant for the sheet or panel that the first has closed, and not for what lies below it.
 * Pages are another matter: who taps their arrow twice goes back twice.
 */
export function ignoreSecondTaps(): () => void {
  let last: { x: number; y: number; ms: number; layer: HTMLElement | null } | null = null
  const hear = (event: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: ms } = event
    const target = event.target as Element
    const layer = target.closest<HTMLElement>('.panel-overlay, .layer')
    const isSecond = last && ms - last.ms < QUICK_MS && Math.hypot(x - last.x, y - last.y) < NEAR
    const isMeantForLast = isSecond && last!.layer !== layer && last!.layer?.dataset.look !== 'page'
    // What a sheet has covered keeps the focus until the next frame: a held key would open a second one.
    if (isMeantForLast || target.closest('[inert]')) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = { x, y, ms, layer }
  }
  addEventListener('click', hear, { capture: true })
  return () => removeEventListener('click', hear, { capture: true })
}
