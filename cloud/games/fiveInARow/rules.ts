import { int } from '../../../src/models/fieldTypes'
import { otherSeat, type Rules, type Seat } from '../Rules'

export const SIZE = 15
const WINS = 5
/** The steps along a line: to the right, down, and both diagonals. */
const LINES = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const

export interface FiveInARow {
  /** Who has the black stones. */
  black: Seat
  /** Where the stones lie, in the order in which they came: black, white, black … Fields count from the upper left. */
  stones: readonly number[]
}

export const ownerOf = ({ black }: FiveInARow, at: number): Seat => (at % 2 === 0 ? black : otherSeat(black))

/** The stones of one colour. */
type Stones = ReadonlySet<number>

/** The unbroken line of stones through `field`, out of `mine`. */
function lineThrough(mine: Stones, field: number, [down, right]: readonly [number, number]): number[] {
  const line = [field]
  for (const direction of [1, -1]) {
    let row = Math.floor(field / SIZE)
    let column = field % SIZE
    for (;;) {
      row += down * direction
      column += right * direction
      if (column < 0 || column >= SIZE || !mine.has(row * SIZE + column)) break
      line.push(row * SIZE + column)
    }
  }
  return line
}

const stonesOf = (state: FiveInARow, seat: Seat) => state.stones.filter((_, at) => ownerOf(state, at) === seat)
const longestThrough = (mine: Stones, field: number) =>
  LINES.map((line) => lineThrough(mine, field, line)).reduce((one, other) => (other.length > one.length ? other : one))

/** The five or more that have won: only the last stone can have made them. */
export function winningLine(state: FiveInARow): readonly number[] {
  const last = state.stones.length - 1
  if (last < 0) return []
  const line = longestThrough(new Set(stonesOf(state, ownerOf(state, last))), state.stones[last]!)
  return line.length >= WINS ? line : []
}

export const fiveInARow: Rules<FiveInARow, number> = {
  move: int,
  begin: (black) => ({ black, stones: [] }),

  awaits(state) {
    const isOver = state.stones.length === SIZE * SIZE || winningLine(state).length > 0
    return isOver ? [] : [ownerOf(state, state.stones.length)]
  },

  winner: (state) => (winningLine(state).length > 0 ? ownerOf(state, state.stones.length - 1) : null),

  play(state, _, field) {
    const isFree = field >= 0 && field < SIZE * SIZE && !state.stones.includes(field)
    return isFree ? { ...state, stones: [...state.stones, field] } : null
  },

  // Almost always sees what wins at once, mostly what can't be stopped later, and else looks at a few fields only.
  pickMove(state, seat, random) {
    const taken = new Set(state.stones)
    if (taken.size === 0) return Math.floor((SIZE * SIZE) / 2)
    const [mine, theirs] = [new Set(stonesOf(state, seat)), new Set(stonesOf(state, otherSeat(seat)))]
    const free = Array.from({ length: SIZE * SIZE }, (_, field) => field).filter((field) => !taken.has(field))
    const near = free.filter((field) => LINES.some((line) => lineThrough(taken, field, line).length > 1))
    const lengthOf = (stones: Stones) => (field: number) => longestThrough(stones, field).length
    const [my, their] = [lengthOf(mine), lengthOf(theirs)]
    const urgent = near.find((field) => my(field) >= WINS) ?? near.find((field) => their(field) >= WINS)
    if (urgent !== undefined && random() < 0.9) return urgent
    /** Whether the other could then win on two fields, as with an open three. */
    const decides = (field: number) => {
      const length = lengthOf(new Set(theirs).add(field))
      return their(field) >= WINS - 2 && free.filter((next) => next !== field && length(next) >= WINS).length > 1
    }
    const danger = near.filter(decides)
    if (danger.length > 0 && random() < 0.7) return danger[Math.floor(random() * danger.length)]!
    const seen = Array.from({ length: 6 }, () => near[Math.floor(random() * near.length)]!)
    const worth = (field: number) => my(field) + their(field) / 2
    return seen.reduce((best, field) => (worth(field) > worth(best) ? field : best))
  },
}
