/*
 * Checks how a week from the server becomes seven cells, each signed, today's or unsigned.
 */
import { expect, test } from 'vitest'
import { CheckinInfo, SigningModel } from '../../models/mission'
import { buildCheckinDays, checkinDayState } from './checkinDays'

const days = [1, 2, 3, 4, 5, 6, 7]

// One sign stands for each day. On day 3 with a streak of 2, days 1 and 2 are signed, 3 is open
// and the rest are unsigned.
test.each([
  ['the third day, not yet', { todayCheckinDay: 3, continuousDays: 2 }, '++!....'],
  ['the third day, done', { todayCheckinDay: 3, continuousDays: 3, todayFinished: true }, '+++....'],
  ['a new week', { todayCheckinDay: 1, continuousDays: 0 }, '!......'],
])('%s', (_, told, shown) => {
  const info = SigningModel.of(told)
  const signs = { signed: '+', today: '!', unsigned: '.' }
  expect(days.map((day) => signs[checkinDayState(info, day)]).join('')).toBe(shown)
})

test('a week has seven days: the last word on each counts', () => {
  // Day 2 comes twice, with 1 and then 3, and 3 wins; day 8 is dropped, and the days not told get
  // 0.
  const told = [2, 8, 2].map((day, at) => CheckinInfo.of({ day, diamondAmount: at + 1 }))
  const week = buildCheckinDays(SigningModel.of({ checkinInfos: told }))
  expect(week.map(({ diamondAmount }) => diamondAmount)).toEqual([0, 3, 0, 0, 0, 0, 0])
})
