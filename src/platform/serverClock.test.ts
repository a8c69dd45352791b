/*
 * Moves a faked device clock against the times the server reports and checks what `serverNow` and
 * its listeners make of it. The module keeps its correction from one test to the next, so their
 * order matters.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import {
  deviceNow,
  isToday,
  onClockDoubt,
  onServerTimeChange,
  passedSince,
  serverNow,
  setServerTime,
  today,
} from './serverClock'

const HOUR_MS = 3_600_000

test('a wrong clock is put right, and a slow connection does not put a right one wrong', () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const behind = () => serverNow() - Date.now()
  setServerTime(Date.now() - 3000) // it was on its way for 3 s
  expect(behind()).toBe(0)
  setServerTime(Date.now() + 600_000)
  expect(behind()).toBe(600_000)
  // An answer that was 2 s on its way looks just like this, so the earlier correction stays.
  setServerTime(Date.now() + 598_000)
  expect(behind()).toBe(600_000)
  vi.setSystemTime(1_600_000) // the phone has found the right time by itself
  setServerTime(Date.now() - 500)
  expect(behind()).toBe(0)
  vi.useRealTimers()
})

test('after a correction of the clock the server is asked once, and whoever shows times hears of it', () => {
  vi.useFakeTimers({ now: 100 * HOUR_MS })
  const rightTime = Date.now() + 5 * HOUR_MS
  // Comes before the listeners are added, so that this first correction is not among the calls
  // counted below.
  setServerTime(rightTime)
  const ask = vi.fn(() => setServerTime(rightTime))
  const changed = vi.fn()
  for (const stop of [onClockDoubt(ask), onServerTimeChange(changed)]) onTestFinished(stop)
  // The device jumps 5 hours ahead to the right time; with the old correction still added,
  // `serverNow` would be 5 hours too late.
  vi.setSystemTime(rightTime)
  expect([serverNow(), serverNow()]).toEqual([rightTime, rightTime])
  expect(ask).toHaveBeenCalledTimes(1)
  expect(changed).toHaveBeenCalledTimes(1)
  vi.useRealTimers()
})

test('what was kept while the clock was ahead counts as long past, and is of another day', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 10, 12) })
  const start = deviceNow()
  vi.setSystemTime(new Date(2027, 0, 10, 13))
  expect([passedSince(start), isToday(start)]).toEqual([HOUR_MS, true])
  // `start` now lies a year ahead, and its age is infinite rather than negative, just as for null.
  vi.setSystemTime(new Date(2026, 0, 10, 13))
  expect([passedSince(start), isToday(start)]).toEqual([Number.POSITIVE_INFINITY, false])
  expect([passedSince(null), isToday(null)]).toEqual([Number.POSITIVE_INFINITY, false])
  expect(today()).toBe(new Date(2026, 0, 10).getTime())
  vi.useRealTimers()
})
