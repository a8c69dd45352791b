/*
 * Tries the rules of five in a row without a room or a page. States come from `playBlack`, from
 * whole games or are built by hand; then `awaits` and `winner` must agree on whether the game is
 * over. Where chance plays a part, it comes from a generator with a fixed seed.
 */
import { expect, test } from 'vitest'
import { seededRandom } from '../../seededRandom'
import type { Seat } from '../Rules'
import { fiveInARow as rules, SIZE } from './rules'

const at = (row: number, column: number) => row * SIZE + column

/** Plays black on these fields, and white where it disturbs nobody. */
function playBlack(fields: readonly number[]) {
  let state = rules.begin(0, '')
  for (const [turn, field] of fields.entries()) {
    state = rules.play(state, 0, field)!
    // White's stones lie in the last row with a gap after each, at columns 0, 2, 4 and so on, so
    // they never form a line. White doesn't answer the last black stone, because `winningLine`
    // looks through the last stone only.
    if (turn < fields.length - 1) state = rules.play(state, 1, at(SIZE - 1, 2 * turn))!
  }
  return state
}

const steps = [0, 1, 2, 3, 4]

// In the sixth case the stone at column 3 joins three and two to six, which wins as well. In the
// last case fields 42 to 46 follow each other, but 44 ends row 2 and 45 begins row 3.
test.each<[string, number[], Seat | null]>([
  ['a row', steps.map((step) => at(3, 10 + step)), 0],
  ['a column', steps.map((step) => at(step, 0)), 0],
  ['a diagonal', steps.map((step) => at(2 + step, 3 + step)), 0],
  ['the other diagonal', steps.map((step) => at(step, 14 - step)), 0],
  ['six, closed in the middle', [0, 1, 2, 4, 5, 3].map((step) => at(5, step)), 0],
  ['four', steps.slice(1).map((step) => at(3, step)), null],
  ['a row that goes on in the next one', [12, 13, 14, 15, 16].map((field) => at(2, field)), null],
])('%s', (_, fields, winner) => {
  const state = playBlack(fields)
  expect([rules.awaits(state), rules.winner(state)]).toEqual([winner === null ? [1] : [], winner])
})

test.each([-1, SIZE * SIZE, at(7, 7)])('no stone lies on %d', (field) => {
  expect(rules.play(playBlack([at(7, 7)]), 1, field)).toBeNull()
})

test('a full board without five is a draw', () => {
  // Pairs of rows in which colours change after each two stones: never more than two stand in a line.
  const isBlack = (field: number) => (Math.floor((field % SIZE) / 2) + Math.floor(field / SIZE)) % 2 === 0
  const all = Array.from({ length: SIZE * SIZE }, (_, field) => field)
  // Rows have 8 and 7 black fields in turn, 113 in all against 112 white ones, just as when black
  // begins and fills the board.
  const [black, white] = [all.filter(isBlack), all.filter((field) => !isBlack(field))]
  const stones = all.map((turn) => (turn % 2 === 0 ? black : white)[turn >> 1]!)
  const state = { black: 0 as Seat, stones }
  expect([rules.awaits(state), rules.winner(state)]).toEqual([[], null])
})

test('who plays badly keeps to the rules until the end', () => {
  const random = seededRandom('game')
  let state = rules.begin(1, '')
  for (let [seat] = rules.awaits(state); seat !== undefined; [seat] = rules.awaits(state)) {
    // A move to a taken field would give null here, and the next `awaits` would throw.
    state = rules.play(state, seat, rules.pickMove(state, seat, random))!
  }
  expect(rules.winner(state)).not.toBeNull()
})

test('residents stop an open three more often than not, and lose now and then', () => {
  const random = seededRandom('three')
  const state = playBlack([5, 6, 7].map((column) => at(7, column)))
  const moves = Array.from({ length: 100 }, () => rules.pickMove(state, 1, random))
  // Black at either end would make four with both ends free, so `pickMove` counts just these two
  // fields as danger. It takes one with a chance of 0.7, and may also come upon them among its six
  // random fields.
  const stopped = moves.filter((field) => [at(7, 4), at(7, 8)].includes(field)).length
  expect([stopped > 50, stopped < 95]).toEqual([true, true])
})
