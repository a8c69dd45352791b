/** Before that a touch may still be a tap. */
const SLOP = 8
const STILL_AFTER_MS = 60
/** Let go faster than this, or pulled down by more than this share of its height, a sheet closes. */
const FAST_PX_PER_MS = 0.4
const FAR_SHARE = 0.4
/** These use the finger themselves; pulling the panel of emoji would close the sheet with its text. */
const MOVES_ITSELF = '.refresh-view, .wheel, .input-panels'

/**
 * Lets a finger pull a sheet down, unless it first has to scroll back what it touches. The barrier fades meanwhile. Let
 * go, the sheet closes from where it stands or springs back. Returns what ends the listening.
 */
export function pullToClose(
  sheet: HTMLElement,
  barrier: HTMLElement,
  barrierOpacity: number,
  close: () => void,
): () => void {
  let finger: { id: number; x: number; y: number; lastY: number; ms: number; speed: number } | null = null
  /** Where the sheet was when the finger took it, and how high it is. */
  let taken: { down: number; height: number } | null = null

  const isFree = (touched: Element) => {
    if (touched.closest(MOVES_ITSELF)) return false
    for (let at = touched; at !== sheet; at = at.parentElement!) if (at.scrollTop > 0) return false
    return true
  }
  const leadsDown = ({ clientX, clientY }: PointerEvent | Touch) => clientY - finger!.y > Math.abs(clientX - finger!.x)
  const show = (down: number) => {
    sheet.style.transform = down > 0 ? `translateY(${down}px)` : ''
    barrier.style.opacity = String(barrierOpacity * (1 - down / taken!.height))
  }
  // Held, the sheet follows the finger at once; let go, it glides.
  const hold = (isHeld: boolean) => {
    sheet.style.transition = barrier.style.transition = isHeld ? 'none' : ''
  }

  const start = ({ pointerId: id, clientX: x, clientY: y, timeStamp: ms, button, target }: PointerEvent) => {
    if (!finger && button === 0 && isFree(target as Element)) finger = { id, x, y, lastY: y, ms, speed: 0 }
  }
  const move = (event: PointerEvent) => {
    if (finger?.id !== event.pointerId) return
    const { clientX, clientY: y, timeStamp: ms } = event
    if (!taken) {
      if (Math.hypot(clientX - finger.x, y - finger.y) <= SLOP) return
      if (!leadsDown(event)) return void (finger = null)
      // It may still be springing back.
      taken = { down: new DOMMatrix(getComputedStyle(sheet).transform).m42, height: sheet.offsetHeight }
      hold(true)
      sheet.setPointerCapture(finger.id) // from here on the finger is no tap on what lies under it
      finger.y = y
    }
    finger = { ...finger, lastY: y, ms, speed: (y - finger.lastY) / Math.max(1, ms - finger.ms) }
    show(Math.max(0, taken.down + y - finger.y))
  }
  const letGo = ({ pointerId, type, timeStamp }: PointerEvent) => {
    if (finger?.id !== pointerId) return
    const { lastY, y, ms, speed } = finger
    finger = null
    if (!taken) return
    const isStill = timeStamp - ms > STILL_AFTER_MS
    const isFar = taken.down + lastY - y > taken.height * FAR_SHARE && (isStill || speed >= 0)
    hold(false)
    if (type === 'pointerup' && (isFar || (!isStill && speed > FAST_PX_PER_MS))) close()
    else show(0)
    taken = null
  }
  // The browser scrolls nothing while the sheet moves.
  const keep = (event: TouchEvent) => {
    if (event.cancelable && finger && (taken || leadsDown(event.touches[0]!))) event.preventDefault()
  }

  const life = new AbortController()
  const listening = { signal: life.signal, passive: false }
  sheet.addEventListener('pointerdown', start, listening)
  sheet.addEventListener('pointermove', move, listening)
  sheet.addEventListener('pointerup', letGo, listening)
  sheet.addEventListener('pointercancel', letGo, listening)
  sheet.addEventListener('touchmove', keep, listening)
  return () => life.abort()
}
