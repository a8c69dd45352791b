const QUICK_MS = 350
const NEAR = 24

/** The second tap of a quick finger was meant for the sheet that the first has closed, and not for what lies below it. */
export function ignoreSecondTaps(): () => void {
  let last: { x: number; y: number; ms: number; layer: Element | null } | null = null
  const hear = (event: MouseEvent) => {
    const { clientX: x, clientY: y, timeStamp: ms } = event
    const layer = (event.target as Element).closest('.layer')
    const isSecond = last && ms - last.ms < QUICK_MS && Math.hypot(x - last.x, y - last.y) < NEAR
    if (isSecond && layer !== last!.layer) {
      event.preventDefault()
      event.stopImmediatePropagation()
    } else last = { x, y, ms, layer }
  }
  addEventListener('click', hear, { capture: true })
  return () => removeEventListener('click', hear, { capture: true })
}
