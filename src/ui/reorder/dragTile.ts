/*
 * Drags by `translate` alone while the finger is down, so the tiles keep their order in the
 * document until `onMove`. All places are measured once at the lift; each move looks up the finger
 * in them, then shifts the other tiles and the landing mark. A drop reports both places, and the
 * abort of `signal` clears the styles.
 */
import { moveItem } from './moveItem'

interface Point {
  x: number
  y: number
}

interface Drag {
  /** Ends the drag: once aborted, each tile lies where it was. */
  signal: AbortSignal
  onMove: (from: number, to: number) => void
}

const css = ({ x, y }: Point) => `${x}px ${y}px`
const offset = (from: Point, to: Point): Point => ({ x: to.x - from.x, y: to.y - from.y })

/** Drags one tile with the finger, while the others shift. The list itself changes at the drop, through `onMove`. */
export function dragTile(grid: HTMLElement, tile: HTMLElement, start: PointerEvent, { signal, onMove }: Drag) {
  const tiles = [...grid.querySelectorAll<HTMLElement>(':scope > .reorder-tile')]
  const landing = grid.querySelector<HTMLElement>(':scope > .reorder-landing')!
  // Measured before anything shifts: later rectangles would include the translations.
  const places = tiles.map((one) => one.getBoundingClientRect())
  const corner = grid.getBoundingClientRect()
  const from = tiles.indexOf(tile)
  let to = from
  let dragged = { x: 0, y: 0 }

  const shiftOthers = () => {
    // From 0 to 2 among four tiles gives [1, 2, 0, 3]: tile 1 shifts to place 0, tile 2 to place
    // 1, and tile 3 stays.
    for (const [place, at] of moveItem([...tiles.keys()], from, to).entries()) {
      if (at !== from) tiles[at]!.style.translate = css(offset(places[at]!, places[place]!))
    }
    landing.style.translate = css(offset(corner, places[to]!))
  }
  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (pointerId !== start.pointerId) return
    dragged = { x: clientX - start.clientX, y: clientY - start.clientY }
    tile.style.translate = css(dragged)
    const over = places.findIndex(
      ({ left, right, top, bottom }) => clientX >= left && clientX <= right && clientY >= top && clientY <= bottom,
    )
    // Between tiles or outside the grid, the last place found stays the goal.
    if (over < 0 || over === to) return
    to = over
    shiftOthers()
  }
  const drop = ({ pointerId }: PointerEvent) => {
    if (pointerId !== start.pointerId) return
    // Counted from the new place: dragged 100px towards a place 90px away, the tile starts 10px
    // beyond it.
    const lifted = { translate: css(offset(offset(places[from]!, places[to]!), dragged)), scale: 1.05, zIndex: 1 }
    tile.animate([lifted, { translate: '0 0', scale: 1, zIndex: 1 }], { duration: 200, easing: 'ease-out' })
    if (to !== from) onMove(from, to)
  }
  const putDown = () => {
    grid.classList.remove('is-reordering')
    tile.classList.remove('is-lifted')
    for (const one of tiles) one.style.translate = ''
  }

  landing.style.width = `${places[from]!.width}px`
  landing.style.height = `${places[from]!.height}px`
  shiftOthers()
  grid.classList.add('is-reordering')
  tile.classList.add('is-lifted')
  // What lies under the finger at the end is not tapped.
  tile.setPointerCapture(start.pointerId)
  tile.addEventListener('pointermove', move, { signal })
  tile.addEventListener('pointerup', drop, { signal })
  // A cancelled touch also drops the tile, at the last place found.
  tile.addEventListener('pointercancel', drop, { signal })
  signal.addEventListener('abort', putDown)
}
