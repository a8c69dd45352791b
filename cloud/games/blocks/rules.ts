import { type FieldType, int, isObject } from '../../../src/models/fieldTypes'
import { otherSeat, type Rules, SEATS } from '../Rules'
import { type Piece, pieces, piecesFor, SIZE } from './pieces'

/** The board and the pieces of one player. */
export interface Side {
  /** The colour of each field, row by row; 0: empty. */
  fields: readonly number[]
  /** The three pieces of this round, by their numbers. Null: placed already. */
  tray: readonly (number | null)[]
  /** How many rows and columns they have filled. */
  points: number
  /** What their last piece did. */
  last: { count: number; vanished: readonly number[]; lines: number } | null
}

export interface Blocks {
  seed: string
  round: number
  sides: readonly [Side, Side]
}

export interface Placing {
  /** Which of the three. */
  piece: number
  /** The field where its upper left comes to lie. */
  at: number
}

const LINES = Array.from({ length: SIZE }, (_, line) => line)
const allLines: readonly (readonly number[])[] = [
  ...LINES.map((row) => LINES.map((column) => row * SIZE + column)),
  ...LINES.map((column) => LINES.map((row) => row * SIZE + column)),
]

/** The fields that a piece takes there; null: it does not fit. */
export function placeOf(fields: readonly number[], { fields: own, rows, columns }: Piece, at: number): number[] | null {
  const [row, column] = [Math.floor(at / SIZE), at % SIZE]
  if (!(at >= 0) || row + rows > SIZE || column + columns > SIZE) return null
  const taken = own.map(([down, right]) => at + down * SIZE + right)
  return taken.some((field) => fields[field]) ? null : taken
}

/** The rows and columns that are full once these fields are taken. */
export const filledBy = (fields: readonly number[], taken: readonly number[]) =>
  allLines.filter((line) => line.every((field) => fields[field] || taken.includes(field)))

/** Everything that somebody can do now. */
export const placings = ({ fields, tray }: Side): Placing[] =>
  tray.flatMap((number, piece) =>
    number === null ? [] : fields.flatMap((_, at) => (placeOf(fields, pieces[number]!, at) ? [{ piece, at }] : [])),
  )

const hasPlaced = ({ tray }: Side) => tray.every((piece) => piece === null)
/** No piece of theirs fits any more: their game is over. */
export const isStuck = (side: Side) => !hasPlaced(side) && placings(side).length === 0

/** Once both have placed what they could, they get the next three. */
function deal(state: Blocks): Blocks {
  const goOn = state.sides.map((side) => !isStuck(side))
  if (!goOn.includes(true) || state.sides.some((side, seat) => goOn[seat] && !hasPlaced(side))) return state
  const round = state.round + 1
  const tray = piecesFor(state.seed, round)
  const [first, second] = state.sides.map((side, seat) => (goOn[seat] ? { ...side, tray } : side))
  return { ...state, round, sides: [first!, second!] }
}

const placing: FieldType<Placing> = {
  none: { piece: 0, at: 0 },
  read(json) {
    if (!isObject(json)) throw new TypeError('expected an object')
    return { piece: int.read(json.piece), at: int.read(json.at) }
  },
}

export const blocks: Rules<Blocks, Placing> = {
  move: placing,

  begin(_, seed) {
    const side: Side = { fields: Array(SIZE * SIZE).fill(0), tray: piecesFor(seed, 0), points: 0, last: null }
    return { seed, round: 0, sides: [side, side] }
  },

  // When one can't go on, the other has won as soon as they have more points.
  awaits({ sides }) {
    const stuck = SEATS.filter((seat) => isStuck(sides[seat]))
    if (stuck.some((seat) => sides[otherSeat(seat)].points > sides[seat].points)) return []
    return SEATS.filter((seat) => !stuck.includes(seat) && !hasPlaced(sides[seat]))
  },

  winner({ sides: [first, second] }) {
    return first.points === second.points ? null : first.points > second.points ? 0 : 1
  },

  play(state, seat, { piece, at }) {
    const side = state.sides[seat]
    const number = side.tray[piece] ?? null
    const taken = number !== null && placeOf(side.fields, pieces[number]!, at)
    if (!taken) return null
    const { colour } = pieces[number]!
    const filled = filledBy(side.fields, taken)
    const vanished = [...new Set(filled.flat())]
    const fields = side.fields.map((now, field) =>
      vanished.includes(field) ? 0 : taken.includes(field) ? colour : now,
    )
    const next: Side = {
      fields,
      tray: side.tray.map((other, index) => (index === piece ? null : other)),
      points: side.points + filled.length,
      last: { count: (side.last?.count ?? 0) + 1, vanished, lines: filled.length },
    }
    return deal({ ...state, sides: seat === 0 ? [next, state.sides[1]] : [state.sides[0], next] })
  },

  // Looks at a few places only, and prefers those with few gaps around.
  pickMove({ sides }, seat, random) {
    const side = sides[seat]
    const all = placings(side)
    const seen = Array.from({ length: 10 }, () => all[Math.floor(random() * all.length)]!)
    const worth = seen.map(({ piece, at }) => {
      const taken = placeOf(side.fields, pieces[side.tray[piece]!]!, at)!
      return 10 * filledBy(side.fields, taken).length + snugness(side.fields, taken)
    })
    return seen[worth.indexOf(Math.max(...worth))]!
  },
}

/** How many neighbours of these fields are taken or beyond the edge, on average. */
function snugness(fields: readonly number[], taken: readonly number[]): number {
  const around = taken.flatMap((field) => [
    field % SIZE === 0 ? -1 : field - 1,
    field % SIZE === SIZE - 1 ? -1 : field + 1,
    field - SIZE,
    field + SIZE,
  ])
  return around.filter((field) => !taken.includes(field) && fields[field] !== 0).length / taken.length
}
