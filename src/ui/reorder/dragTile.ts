import { moveItem } from './moveItem'

interface Point {
  x: number
  y: number
}

interface Drag {
  /** Aborted: everything lies where it was. */
  signal: AbortSignal
  onMove: (from: number, to: number) => void
}

const css = ({ x, y }: Point) => `${x}px ${y}px`
const way = (from: Point, to: Point): Point => ({ x: to.x - from.x, y: to.y - from.y })

/** A tile follows the finger and the others make room. Until the drop only transforms change. */
export function dragTile(grid: HTMLElement, tile: HTMLElement, start: PointerEvent, { signal, onMove }: Drag) {
  const tiles = [...grid.querySelectorAll<HTMLElement>(':scope > .reorder-tile')]
  const landing = grid.querySelector<HTMLElement>(':scope > .reorder-landing')!
  const places = tiles.map((one) => one.getBoundingClientRect())
  const corner = grid.getBoundingClientRect()
  const from = tiles.indexOf(tile)
  let to = from
  let gone = { x: 0, y: 0 }

  const makeRoom = () => {
    for (const [place, at] of moveItem([...tiles.keys()], from, to).entries()) {
      if (at !== from) tiles[at]!.style.translate = css(way(places[at]!, places[place]!))
    }
    landing.style.translate = css(way(corner, places[to]!))
  }
  const move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    if (pointerId !== start.pointerId) return
    gone = { x: clientX - start.clientX, y: clientY - start.clientY }
    tile.style.translate = css(gone)
    const over = places.findIndex(
      ({ left, right, top, bottom }) => clientX >= left && clientX <= right && clientY >= top && clientY <= bottom,
    )
    if (over < 0 || over === to) return
    to = over
    makeRoom()
  }
  const drop = ({ pointerId }: PointerEvent) => {
    if (pointerId !== start.pointerId) return
    const lifted = { translate: css(way(way(places[from]!, places[to]!), gone)), scale: 1.05, zIndex: 1 }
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
  makeRoom()
  grid.classList.add('is-reordering')
  tile.classList.add('is-lifted')
  // What lies under the finger at the end is not tapped.
  tile.setPointerCapture(start.pointerId)
  tile.addEventListener('pointermove', move, { signal })
  tile.addEventListener('pointerup', drop, { signal })
  tile.addEventListener('pointercancel', drop, { signal })
  signal.addEventListener('abort', putDown)
}
