import { followFinger } from '../followFinger'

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
  /** Where the sheet was when the finger took it, and how high it is. */
  let taken = { down: 0, height: 1 }
  let down = 0

  const show = (pixels: number) => {
    down = pixels
    sheet.style.transform = down > 0 ? `translateY(${down}px)` : ''
    barrier.style.opacity = String(barrierOpacity * (1 - down / taken.height))
  }
  // Held, the sheet follows the finger at once; let go, it glides.
  const hold = (isHeld: boolean) => {
    sheet.style.transition = barrier.style.transition = isHeld ? 'none' : ''
  }

  return followFinger(sheet, {
    direction: 'down',
    stopsScrolling: true,
    isFree(touched) {
      if (touched.closest(MOVES_ITSELF)) return false
      for (let at = touched; at !== sheet; at = at.parentElement!) if (at.scrollTop > 0) return false
      return true
    },
    onTake() {
      // It may still be springing back.
      taken = { down: new DOMMatrix(getComputedStyle(sheet).transform).m42, height: sheet.offsetHeight }
      hold(true)
    },
    onMove: ({ y }) => show(Math.max(0, taken.down + y)),
    onLetGo({ y: speed }, isLifted) {
      hold(false)
      const isFar = down > taken.height * FAR_SHARE && speed >= 0
      if (isLifted && (isFar || speed > FAST_PX_PER_MS)) close()
      else show(0)
    },
  })
}
