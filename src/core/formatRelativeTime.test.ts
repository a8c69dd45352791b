/*
 * Checks the wording at fixed moments under fake timers, then that a text inside an effect follows
 * the clock. The times carry no zone, so both are read as local time and the results hold in any
 * zone.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { formatRelativeTime } from './formatRelativeTime'
import { effect } from './reactive'

afterEach(() => void vi.useRealTimers())

// The last two rows lie around the limit of 72 hours: 71 hours still give a date, 72.5 give "3天前".
// On 1 March, 29 February is in another month, so the date is shown after only 10 hours.
test.each([
  ['2024-03-10T15:00', '2024-03-10T14:59:30', '刚刚'],
  ['2024-03-10T15:00', '2024-03-10T15:20', '刚刚'],
  ['2024-03-10T15:00', '2024-03-10T14:20', '40分钟前'],
  ['2024-03-10T15:00', '2024-03-10T09:00', '6小时前'],
  ['2024-03-10T15:00', '2024-03-09T23:00', '昨天 23:00'],
  ['2024-03-10T15:00', '2024-03-08T08:05', '前天 08:05'],
  ['2024-03-10T15:00', '2024-03-06T12:00', '4天前'],
  ['2024-03-10T15:00', '2024-02-01T10:00', '02-01 10:00'],
  ['2024-03-10T15:00', '2023-12-31T10:00', '2023-12-31 10:00'],
  ['2024-03-01T08:00', '2024-02-29T22:00', '02-29 22:00'],
  ['2024-03-10T01:00', '2024-03-07T02:00', '03-07 02:00'],
  ['2024-03-10T01:00', '2024-03-07T00:30', '3天前'],
])('at %s a time of %s reads %s', (now, time, shown) => {
  vi.useFakeTimers({ now: new Date(now) })
  expect(formatRelativeTime(new Date(time).getTime())).toBe(shown)
})

test('what stands on the screen grows with the clock', () => {
  vi.useFakeTimers({ now: new Date('2024-03-10T15:00') })
  let shown = ''
  const written = Date.now()
  const stop = effect(() => void (shown = formatRelativeTime(written)))
  vi.advanceTimersByTime(80_000)
  expect(shown).toBe('1分钟前')
  stop()
  // Once the effect has stopped, the clock behind it leaves no timer running.
  expect(vi.getTimerCount()).toBe(0)
})
