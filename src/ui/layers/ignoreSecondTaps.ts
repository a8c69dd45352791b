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
    const layer = (event.target as Element).closest<HTMLElement>('.panel-overlay, .layer')
    const isSecond = last && ms - last.ms < QUICK_MS && Math.hypot(x - last.x, y - last.y) < NEAR
    if (isSecond && last!.layer !== layer && last!.layer?.dataset.look !== 'page') {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = { x, y, ms, layer }
  }
  addEventListener('click', hear, { capture: true })
  return () => removeEventListener('click', hear, { capture: true })
}
