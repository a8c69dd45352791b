/*
 * Draws a board as an SVG in which one unit is one field, so rows and columns serve directly as
 * coordinates. Grid turns the field numbers of a Side into blocks, then lays the shadow of a piece
 * and the traces of the last placing over them. PieceView draws a single piece from the same
 * blocks. Their fills refer by id to the gradients of Colours, which has to be in the same page.
 */
import { type Piece, SIZE } from './pieces'
import type { Side } from './rules'

/** Somebody's board, and what their last piece has done to it. */
export function Grid({ side: { fields, last }, shadow = null }: Props) {
  // Fields are numbered row by row: with a SIZE of 8, field 19 is in row 2, column 3.
  const place = (field: number) => ({ row: Math.floor(field / SIZE), column: field % SIZE })
  // Later elements cover earlier ones, so the order is board, shadow, vanished fields, gain. The
  // key with `last.count` makes that last group anew after each placing, even when the same fields
  // vanish twice.
  return (
    <svg viewBox={`0 0 ${SIZE} ${SIZE}`} role="img" aria-label={`${fields.filter(Boolean).length}`}>
      {FIELDS.map((field) => (
        <Block
          key={field}
          {...place(field)}
          colour={fields[field]}
          class={fields[field] ? (shadow?.filled.includes(field) ? 'leaves' : 'taken') : 'free'}
        />
      ))}
      {shadow?.taken.map((field) => (
        <Block key={`shadow ${field}`} {...place(field)} colour={shadow.colour} class="shadow" />
      ))}
      {last && (
        <g key={`vanished ${last.count}`}>
          {last.vanished.map((field) => (
            <Block key={field} {...place(field)} class="vanished" />
          ))}
          {last.lines > 0 && (
            <text class="gain" x={SIZE / 2} y={SIZE / 2} font-size="2">
              +{last.lines}
            </text>
          )}
        </g>
      )}
    </svg>
  )
}

const FIELDS = Array.from({ length: SIZE * SIZE }, (_, field) => field)
/**
 * Left free on each side of a block: it is 0.9 wide, and neighbours are 0.1 apart.
 */
const GAP = 0.05

/** The colours of the pieces, lit from above; every picture of a piece refers to them. */
export const Colours = () => (
  <svg class="colours" aria-hidden="true">
    {[
      '#ff8f8f #f0606a',
      '#ffc163 #f79a33',
      '#f8e06c #e9bd3a',
      '#86e0a0 #43bd78',
      '#7ad7ea #36a9cf',
      '#93b4ff #5f7ff0',
      '#d3a3ff #a26be8',
    ].map((pair, at) => (
      <linearGradient key={pair} id={`colour-${at + 1}`} x2="0" y2="1">
        <stop stop-color={pair.split(' ')[0]} />
        <stop offset="1" stop-color={pair.split(' ')[1]} />
      </linearGradient>
    ))}
  </svg>
)

interface BlockProps {
  row: number
  column: number
  colour?: number
  class?: string
}

/**
 * A colour of 0 counts as none: the block then gets no fill of its own, only its class.
 */
const Block = ({ row, column, colour, class: name }: BlockProps) => (
  <rect
    class={name}
    x={column + GAP}
    y={row + GAP}
    width={1 - 2 * GAP}
    height={1 - 2 * GAP}
    rx=".18"
    fill={colour ? `url(#colour-${colour})` : undefined}
  />
)

/** A piece by itself, in a picture as large as it is. */
export const PieceView = ({ piece: { fields, rows, columns, colour } }: { piece: Piece }) => (
  <svg viewBox={`0 0 ${columns} ${rows}`} style={{ '--columns': columns }} aria-hidden="true">
    {fields.map(([row, column]) => (
      <Block key={`${row} ${column}`} row={row} column={column} colour={colour} />
    ))}
  </svg>
)

interface Props {
  side: Side
  /** Where a piece would land, and what would vanish with it. */
  shadow?: { taken: readonly number[]; filled: readonly number[]; colour: number } | null
}
