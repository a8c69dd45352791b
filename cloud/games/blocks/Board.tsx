/*
 * Draws both sides of a blocks game and lets a player drag pieces from the tray to their own grid.
 * `carry` follows the pointer and finds the landing place; `drop` sends the move and keeps it in
 * `sent` until it is answered. Grids, tray and possible placings all come from `seen`, the cloud's
 * state with the unanswered moves played on top, so a piece lies there at once. `Mark` and
 * `hintFor` work apart from this, on the state they are given.
 */
import { useRef, useState } from 'preact/hooks'
import type { BoardProps } from '../page/showGame'
import { tr } from '../page/tr'
import { otherSeat, type Seat } from '../Rules'
import { Colours, Grid, PieceView } from './Grid'
import { pieces, SIZE } from './pieces'
import { type Blocks, blocks, filledBy, isStuck, type Placing, placeOf, placings, type Side } from './rules'

/** A piece is carried above the finger, or it would hide where it lands. */
const ABOVE = 36

interface Held {
  piece: number
  /** Where it would land now. */
  at: number | null
}

/** A piece that was dropped, but not confirmed yet. */
interface Dropped extends Placing {
  /** Which of all that the person has placed in this game. */
  count: number
}

/**
 * Shown while there is no state yet. The tray is emptied, so there is nothing to drag.
 */
const nothing: Side = { ...blocks.begin(0, '').sides[0], tray: [null, null, null] }

export function Board({ state, mySeat, play }: BoardProps<Blocks, Placing>) {
  const [held, showHeld] = useState<Held | null>(null)
  // Also in a ref: a quick finger moves on, or lifts, before the new state has been drawn.
  const inHand = useRef(held)
  const hold = (now: Held | null) => {
    inHand.current = now
    showHeld(now)
  }
  const [sent, setSent] = useState<readonly Dropped[]>([])
  const board = useRef<HTMLDivElement>(null)
  const carried = useRef<HTMLDivElement>(null)
  // The carried piece is not in the page yet when a drag begins, so its place is remembered here
  // for the first drawing. Later moves write straight to the element's style.
  const position = useRef('')

  const seat = mySeat ?? 0
  // Shown at once; taken back if the cloud refuses it. On a slow connection the next one may follow before it has answered.
  const known = state?.sides[seat].last?.count ?? 0
  // Skips what the cloud's state already holds: if `known` is 3, a waiting move with count 3 is
  // left out and one with count 4 is played. A move that no longer fits gives null, and `|| now`
  // goes on without it.
  const seen = state && sent.reduce((now, one) => (one.count > known && blocks.play(now, seat, one)) || now, state)
  const [mine, other] = [seen?.sides[seat] ?? nothing, seen?.sides[otherSeat(seat)] ?? nothing]
  const possible = placings(mine)
  const canTake = (index: number) => play !== null && possible.some(({ piece }) => piece === index)
  const heldPiece = held && pieces[mine.tray[held.piece] ?? -1]

  function carry(event: PointerEvent, index: number) {
    const { columns, rows } = pieces[mine.tray[index]!]!
    const { left, top, width } = board.current!.getBoundingClientRect()
    const cell = width / SIZE
    const x = event.clientX - (columns * cell) / 2
    // Puts the piece's lower edge 36 pixels above the finger: with cells of 30 and two rows, a
    // finger at 400 puts the top at 304.
    const y = event.clientY - ABOVE - rows * cell
    position.current = `translate(${x}px, ${y}px)`
    if (carried.current) carried.current.style.transform = position.current
    // `at` numbers the cells row by row, so `SIZE + 2` is row 1, column 2. The distance is
    // measured in cells, from there to the piece's upper left corner.
    const distanceTo = ({ at }: Placing) =>
      Math.hypot(Math.floor(at / SIZE) - (y - top) / cell, (at % SIZE) - (x - left) / cell)
    // Only allowed placings less than one cell away count, and the nearest of them wins. With
    // none, `at` is null and letting go puts the piece back.
    const near = possible.filter((placing) => placing.piece === index && distanceTo(placing) < 1)
    const at = near.length > 0 ? near.reduce((best, one) => (distanceTo(one) < distanceTo(best) ? one : best)).at : null
    const now = inHand.current
    // Draws again only if the piece or its landing place has changed, not with each movement of
    // the pointer.
    if (now?.piece !== index || now.at !== at) hold({ piece: index, at })
  }
  async function drop() {
    const dropped = inHand.current
    // Empties the hand before waiting for the answer, so that the next piece can be taken
    // meanwhile. `dropped` keeps what was held.
    hold(null)
    if (!dropped || dropped.at === null || !play) return
    const { piece, at } = dropped
    // Counts on from the predicted side, so pieces still waiting for an answer are included.
    const one = { piece, at, count: (mine.last?.count ?? 0) + 1 }
    setSent((before) => [...before, one])
    await play({ piece, at })
    // Done whether the move was accepted or refused; a refused piece thereby returns to the tray.
    // Comparing the object itself leaves other waiting moves alone.
    setSent((now) => now.filter((other) => other !== one))
  }

  const taken = heldPiece && held.at !== null ? placeOf(mine.fields, heldPiece, held.at) : null
  // Lets the grid show where the piece would land, and which rows and columns it would fill there.
  const shadow = taken && { taken, filled: filledBy(mine.fields, taken).flat(), colour: heldPiece!.colour }
  return (
    <div class="blocks">
      <Colours />
      <div class="places">
        <div ref={board} class={`mine ${isStuck(mine) ? 'is-stuck' : ''}`}>
          <Grid side={mine} shadow={shadow} />
          {isStuck(mine) && <p>{tr('放不下了')}</p>}
        </div>
        <div class={`other ${isStuck(other) ? 'is-stuck' : ''}`}>
          <Grid side={other} />
        </div>
        <div class="tray">
          {mine.tray.map((number, index) => (
            <div
              key={`${seen?.round} ${index}`}
              class={`piece ${held?.piece === index ? 'is-held' : ''}`}
              style={{ opacity: canTake(index) ? 1 : 0.35 }}
              onPointerDown={(event) => {
                if (!canTake(index)) return
                // Without the capture, the moves and the lift would go to whatever lies under the
                // finger once it leaves the tray.
                event.currentTarget.setPointerCapture(event.pointerId)
                carry(event, index)
              }}
              onPointerMove={(event) => inHand.current?.piece === index && carry(event, index)}
              onPointerUp={() => inHand.current?.piece === index && drop()}
              onPointerCancel={() => inHand.current?.piece === index && hold(null)}
            >
              {number !== null && <PieceView piece={pieces[number]!} />}
            </div>
          ))}
        </div>
      </div>
      {heldPiece && (
        <div
          ref={carried}
          class="carried"
          style={{ transform: position.current, '--cell': `${board.current!.clientWidth / SIZE}px` }}
        >
          <PieceView piece={heldPiece} />
        </div>
      )}
    </div>
  )
}

/** How many rows and columns somebody has filled. */
export const Mark = ({ state, seat }: { state: Blocks | null; seat: Seat }) =>
  state && (
    <span class="points">
      {state.sides[seat].points} {tr('分')}
    </span>
  )

/** What to do now. */
export function hintFor({ sides }: Blocks, seat: Seat): string {
  // Asked first, because a stuck side can still have pieces in its tray and would otherwise be
  // told to drag them.
  if (isStuck(sides[seat])) return tr('放不下了，等对方放完')
  return tr(sides[seat].tray.some((piece) => piece !== null) ? '拖方块，填满一行或一列' : '等对方放完')
}
