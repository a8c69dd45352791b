import { expect, test } from 'vitest'
import { blocks } from './blocks/rules'
import { fiveInARow } from './fiveInARow/rules'
import { GameTable } from './GameTable'

const [HOST, GUEST, THIRD] = [7, 8, 9]

test('who waits elsewhere keeps their place as long as another is free, and no game begins without them', () => {
  const table = new GameTable(fiveInARow)
  table.sit(HOST)
  table.getReady(HOST, 0)
  table.goAway(HOST)
  expect(table.sit(GUEST)).toBe(true)
  table.getReady(GUEST, 0)
  expect([table.seatOf(HOST), table.seatOf(GUEST), table.isPlaying]).toEqual([0, 1, false])
  table.comeBack(HOST, 0)
  expect(table.isPlaying).toBe(true)
  expect(table.sit(THIRD)).toBe(false)
})

test('a move that comes twice counts once, also where the next one is waited for', () => {
  const table = new GameTable(blocks)
  for (const player of [HOST, GUEST]) {
    table.sit(player)
    table.getReady(player, 0)
  }
  const play = (after: number) =>
    table.play(
      HOST,
      table.pickMove(0, () => 0),
      0,
      after,
    )
  expect([play(0), play(0), play(1), play(1)]).toEqual([true, false, true, false])
})
