/*
 * Feeds numbers that cannot be real dates, birthdays or counts to the functions that show them,
 * and expects a harmless text or null.
 */
import { expect, test } from 'vitest'
import { calculateAge } from './calculateAge'
import { cappedCount } from './cappedCount'
import { constellationOf } from './constellation'
import { formatEpochMillis } from './formatEpochMillis'

/**
 * Reckoned from today, so it lies in the future whenever the test runs.
 */
const NEXT_YEAR = new Date(new Date().getFullYear() + 1, 5, 1).getTime()

// 8.64e15 is the last millisecond that a `Date` can hold, so looking for an invalid `Date` alone
// would let it through.
test.each([Number.NaN, Number.POSITIVE_INFINITY, 8.64e15, -8.64e15, 1e300])('%d shows as no date', (time) => {
  expect(formatEpochMillis(time, 'yyyy/MM/dd')).toBe('')
})

test.each([0, 1e300, NEXT_YEAR, Date.UTC(1800, 1, 1)])('nobody was born at %d', (birthday) => {
  expect([calculateAge(birthday), constellationOf(birthday)]).toEqual([null, null])
})

// The limit itself still shows in full; only 1000 turns into 999+.
test.each([
  [-3, 999, '0'],
  [999, 999, '999'],
  [1000, 999, '999+'],
  [1e300, undefined, '99999999+'],
])('%d, told up to %d, reads %s', (count, most, text) => {
  expect(cappedCount(count, most)).toBe(text)
})
