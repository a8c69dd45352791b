/*
 * Tries out the seats, repeated moves and clock of `GameTable`. Times are passed in as plain
 * numbers, so no test has to wait.
 */
import { expect, test } from 'vitest'
import { blocks } from './blocks/rules'
import { fiveInARow } from './fiveInARow/rules'
import { GameTable, MOVE_MS } from './GameTable'

const [FIRST, SECOND, THIRD] = [7, 8, 9]

test('who is away keeps their place, unless somebody who sees that takes it, and no game begins without them', () => {
  const table = new GameTable(fiveInARow)
  table.sit(FIRST)
  table.getReady(FIRST, 0)
  table.goAway(FIRST)
  expect(table.sit(SECOND)).toBe(true)
  table.getReady(SECOND, 0)
  // Both are ready by now, but FIRST is away, so no game has begun. Their seat still counts as
  // taken, which leaves none for THIRD.
  expect([table.sit(THIRD), table.seatOf(FIRST), table.seatOf(SECOND), table.isPlaying]).toEqual([false, 0, 1, false])
  table.comeBack(FIRST, 0)
  expect(table.isPlaying).toBe(true)
  // During a game even `replaces` gives no seat; once FIRST has given up and gone away, it does.
  expect(table.sit(THIRD, true)).toBe(false)
  table.giveUp(FIRST)
  table.goAway(FIRST)
  expect([table.sit(THIRD, true), table.seatOf(THIRD)]).toEqual([true, 0])
})

test('a move that comes twice counts once, also where the next one is waited for', () => {
  const table = new GameTable(blocks)
  for (const player of [FIRST, SECOND]) {
    table.sit(player)
    table.getReady(player, 0)
  }
  const play = (after: number) =>
    table.play(
      FIRST,
      table.pickMove(0, () => 0),
      0,
      after,
    )
  // The first move raises FIRST's count to 1, so the second `play(0)` is refused and `play(1)`
  // fits.
  expect([play(0), play(0), play(1), play(1)]).toEqual([true, false, true, false])
})

test('when both let their minute pass, the game ends as it stands; else who has moved has won', () => {
  const play = (isSecondAhead: boolean, now: number) => {
    const table = new GameTable({ ...blocks, winner: () => (isSecondAhead ? 1 : null) })
    for (const player of [FIRST, SECOND]) table.sit(player) && table.getReady(player, 0)
    // This move at 5000 gives FIRST a new minute, until 65000, while SECOND's still ends at 60000.
    // At 60000 only SECOND is late; at 65000 both are, and the stubbed `winner` decides.
    table.play(FIRST, table.pickMove(0, Math.random), 5000)
    table.checkClock(now)
    return table.shown(now).outcome?.winner
  }
  expect([play(false, MOVE_MS + 5000), play(true, MOVE_MS + 5000), play(true, MOVE_MS)]).toEqual([null, SECOND, FIRST])
})
