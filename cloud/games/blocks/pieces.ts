import { seededRandom } from '../../seededRandom'

// The pieces of the game, and which ones both players get in a round.

export const SIZE = 8

export interface Piece {
  /** Its fields, counted from its own upper left. */
  fields: readonly (readonly [row: number, column: number])[]
  rows: number
  columns: number
  /** 1 to 7; 0 is an empty field. */
  colour: number
}

const drawn = [
  '#',
  '##',
  '##|#.',
  '###',
  '###|#..',
  '###|..#',
  '###|.#.',
  '##.|.##',
  '.##|##.',
  '##|##',
  '####',
  '###|#..|#..',
  '#####',
  '###|###',
  '###|###|###',
]

/** The same, turned to the right. */
const turned = ({ fields, rows, columns, colour }: Piece): Piece => ({
  fields: fields.map(([row, column]) => [column, rows - 1 - row]),
  rows: columns,
  columns: rows,
  colour,
})

const read = (text: string, at: number): Piece => {
  const lines = text.split('|')
  const fields = lines.flatMap((line, row) =>
    [...line].flatMap((field, column) => (field === '#' ? [[row, column] as const] : [])),
  )
  return { fields, rows: lines.length, columns: lines[0]!.length, colour: ((at + 3 * Math.floor(at / 7)) % 7) + 1 }
}

/** All pieces there are, the small ones first: each in four turns. */
export const pieces: readonly Piece[] = drawn.map(read).flatMap((piece) => {
  const right = turned(piece)
  const down = turned(right)
  return [piece, right, down, turned(down)]
})

/** From this round on the smallest pieces are left out, one after the other, so that each game ends. */
const HARDER_FROM = 8

/** The three that both get in a round: at first no big ones, later no small ones. */
export function piecesFor(seed: string, round: number): readonly number[] {
  const random = seededRandom(`${seed} ${round}`)
  const from = 4 * Math.min(Math.max(0, Math.ceil((round - HARDER_FROM) / 3)), 9)
  const to = 4 * Math.min(10 + round, drawn.length)
  return [0, 1, 2].map(() => from + Math.floor(random() * (to - from)))
}
