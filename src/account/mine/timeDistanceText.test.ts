/*
 * Checks each unit of `timeDistanceText` at its edges, such as one millisecond short of a day,
 * which reads 23 hours.
 */
import { expect, test } from 'vitest'
import { timeDistanceText } from './timeDistanceText'

const SECOND = 1000
const HOUR = 3600 * SECOND

test.each([
  [74 * HOUR, '3天'],
  [24 * HOUR, '1天'],
  [24 * HOUR - 1, '23小时'],
  [HOUR - 30 * SECOND, '59分钟'],
  [45 * SECOND, '45秒'],
  [SECOND - 1, ''],
  [1e300, ''],
])('%i ms from now, before or after, reads %s', (distance, text) => {
  // Fixed once, so that both directions are measured from the same moment.
  const now = Date.now()
  expect(timeDistanceText(now + distance, now)).toBe(text)
  expect(timeDistanceText(now - distance, now)).toBe(text)
})
