import { HELD_MS, SLOP } from '../followFinger'
import { dragTile } from './dragTile'

/** Lets the tiles of a grid be held for a moment and then dragged to another place. Returns what ends it. */
export function makeReorderable(grid: HTMLElement, onMove: (from: number, to: number) => void): () => void {
  let touch = new AbortController()
  let isLifted = false
  /** The last touch has lifted a tile: the browser may take it for a tap once it ends. */
  let hasLifted = false

  const press = (event: PointerEvent) => {
    if (event.isPrimary) hasLifted = false
    const tile = (event.target as Element).closest<HTMLElement>('.reorder-tile')
    // A second finger is not the primary one: only one tile moves at a time.
    if (!tile || !event.isPrimary || event.button !== 0) return
    touch.abort()
    touch = new AbortController()
    const { signal } = touch
    const leave = () => touch.abort()
    const lift = () => {
      clearTimeout(timer)
      isLifted = hasLifted = true
      dragTile(grid, tile, event, { signal, onMove })
    }
    const timer = setTimeout(lift, HELD_MS)
    const move = ({ clientX, clientY, timeStamp }: PointerEvent) => {
      if (!isLifted && timeStamp - event.timeStamp >= HELD_MS) lift()
      // It scrolls the page.
      if (!isLifted && Math.hypot(clientX - event.clientX, clientY - event.clientY) > SLOP) leave()
    }
    signal.addEventListener('abort', () => {
      clearTimeout(timer)
      isLifted = false
    })
    window.addEventListener('pointermove', move, { signal })
    window.addEventListener('pointerup', leave, { signal })
    window.addEventListener('pointercancel', leave, { signal })
  }

  const life = new AbortController()
  const listening = { signal: life.signal, passive: false }
  grid.addEventListener('pointerdown', press, listening)
  // A key presses nothing down: its click has no `detail`.
  const ignoreTap = (event: MouseEvent) => hasLifted && event.detail > 0 && event.stopPropagation()
  grid.addEventListener('click', ignoreTap, { ...listening, capture: true })
  // Neither the page's scrolling nor the browser's menu takes a held tile away.
  grid.addEventListener('touchmove', (event) => isLifted && event.preventDefault(), listening)
  grid.addEventListener('contextmenu', (event) => touch.signal.aborted || event.preventDefault(), listening)
  return () => {
    life.abort()
    touch.abort()
  }
}
