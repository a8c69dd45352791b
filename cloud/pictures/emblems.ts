import { gradient, svg } from './svg'

// Small signs, drawn as SVG paths on 24 by 24. The part before "|" is drawn as lines, the part behind it is filled.
// New ones come last: the place of a sign decides the colours of its tile.
const drawings = {
  mic: 'M5 11a7 7 0 0 0 14 0M12 18v4M8 22h8|M9 5a3 3 0 0 1 6 0v6a3 3 0 0 1-6 0z',
  bubble: 'M4 5h16v11h-9l-5 4v-4H4zM8.5 10.5h.01M12 10.5h.01M15.5 10.5h.01|',
  camera: 'M3 8h4l2-3h6l2 3h4v11H3z|M12 10a3.5 3.5 0 1 1 0 7 3.5 3.5 0 0 1 0-7z',
  leaf: 'M5 20C5 10 10 5 20 4c0 10-5 15-12 14M5 20l8-9|',
  pad: 'M7 7h10a5 5 0 0 1 4.5 7l-1 3c-1 2-3 1-4-1l-1-1h-7l-1 1c-1 2-3 3-4 1l-1-3A5 5 0 0 1 7 7zM8 9.5v3M6.5 11h3|M16 10h1.5v1.5H16z',
  tent: 'M12 4L3 20h18zM12 12l-4 8h8zM12 4l1.5-2|',
  book: 'M12 6c-3-2-6-2-9-1v13c3-1 6-1 9 1 3-2 6-2 9-1V5c-3-1-6-1-9 1zM12 6v13|',
  headphones: 'M4 15v-3a8 8 0 0 1 16 0v3|M3 14h4v7H5a2 2 0 0 1-2-2zM17 14h4v5a2 2 0 0 1-2 2h-2z',
  five: 'M8 3v18M16 3v18M3 8h18M3 16h18|M8 4.500a3.500 3.500 0 1 1 0 7 3.500 3.500 0 0 1 0-7zM16 12.500a3.500 3.500 0 1 1 0 7 3.500 3.500 0 0 1 0-7z',
  party: 'M4 20L9 9l6 6zM14 8c0-3 2-3 2-5M17 11c2-1 3 0 5-1M18 6h.01M13 4h.01M20 15h.01|',
  ball: 'M12 3a9 9 0 1 1 0 18 9 9 0 0 1 0-18zM3 12h18M12 3v18M6 5.5c4 4 4 9 0 13M18 5.5c-4 4-4 9 0 13|',
  paw: '|M12 12c3 0 6 4 5 7-1 2-3 1-5 1s-4 1-5-1c-1-3 2-7 5-7zM6 9a2 2.5 0 1 1-2 3 2 2.5 0 0 1 2-3zM10 4a2 2.5 0 1 1-1 5 2 2.5 0 0 1 1-5zM15 4a2 2.5 0 1 1-1 5 2 2.5 0 0 1 1-5zM19 9a2 2.5 0 1 1-1 5 2 2.5 0 0 1 1-5z',
  code: 'M8 7l-5 5 5 5M16 7l5 5-5 5M13.5 5l-3 14|',
  pen: 'M4 20l1-5L16 4l4 4L9 19zM13 7l4 4|',
  phone: 'M7 2.5h10v19H7zM11 18.5h2|',
  heart: '|M12 21C4 15 2 12 2 8.5a5 5 0 0 1 10-1.5 5 5 0 0 1 10 1.5c0 3.5-2 6.5-10 12.5z',
  eight:
    'M12 3a9 9 0 1 1 0 18 9 9 0 0 1 0-18zM12 7.500a2 2 0 1 1 0 4 2 2 0 0 1 0-4zM12 11.500a2.500 2.500 0 1 1 0 5 2.500 2.500 0 0 1 0-5z|',
  blocks: '|M4 4h7v7H4zM4 13h7v7H4zM13 13h7v7h-7z',
  gift: 'M4 12v9h16v-9M3 8h18v4H3zM12 8v13M12 8C8 8 6 3 9 3s3 5 3 5 0-5 3-5 1 5-3 5z|',
  people:
    'M9 4a3.500 3.500 0 1 1 0 7 3.500 3.500 0 0 1 0-7zM2.500 20c0-4 3-6 6.500-6s6.500 2 6.500 6M16 4.300a3.500 3.500 0 0 1 0 6.400M18.500 14.700c2 .9 3 2.700 3 5.300|',
  balloon:
    'M12 2a7.5 7.5 0 0 1 7.5 7.500c0 4-3.500 6-5 8.500h-5c-1.500-2.500-5-4.500-5-8.500A7.500 7.500 0 0 1 12 2zM12 2c-4 4-3 11-1 16M12 2c4 4 3 11 1 16M10 22h4|',
}

export type Emblem = keyof typeof drawings

/** The emblem of a name; null where there is none. */
export function drawEmblem(name: string, colour: string): string | null {
  if (!Object.hasOwn(drawings, name)) return null
  const [lines, areas] = drawings[name as Emblem].split('|')
  return `<path fill="none" stroke="${colour}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" d="${lines}"/><path fill="${colour}" d="${areas}"/>`
}

/** "heart-ff87c5": a small sign in one colour. */
export function paintEmblem(name: string): string | null {
  const [what = '', colour = ''] = name.split('-')
  const emblem = /^[0-9a-f]{6}$/.test(colour) && drawEmblem(what, `#${colour}`)
  return emblem ? svg(24, 24, emblem, 2) : null
}

const TILES = [
  ['#ff9d5c', '#ff7fb0'],
  ['#6fb1ff', '#5fd3a2'],
  ['#ff7fb0', '#b59bff'],
  ['#ffd05c', '#ff9d5c'],
]

/** A white sign on a tile. */
export function paintTile(name: string): string | null {
  const emblem = drawEmblem(name, '#fff')
  const colours = TILES[Object.keys(drawings).indexOf(name) % TILES.length]
  if (!emblem || !colours) return null
  const tile = `${gradient('tile', colours)}<rect width="56" height="56" rx="14" fill="url(#tile)"/>`
  return svg(56, 56, `${tile}<g transform="translate(13 13) scale(1.25)">${emblem}</g>`, 3)
}

/** The tile of a game. Its lower half is left free for the name, which may have two lines. */
export function paintGame(name: string): string | null {
  const emblem = drawEmblem(name, '#fff')
  const colours = TILES[Object.keys(drawings).indexOf(name) % TILES.length]
  if (!emblem || !colours) return null
  const sign = `<g transform="translate(46 4) rotate(12 18 18) scale(1.5)" opacity=".9">${emblem}</g>`
  return svg(88, 80, `${gradient('tile', colours)}<path fill="url(#tile)" d="M0 0h88v80H0z"/>${sign}`, 3)
}
