import { expect, test } from 'vitest'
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
