/*
 * Moves the page's, the device's and the server's clocks apart, and checks which jumps count as
 * time passed.
 */
import { expect, test, vi } from 'vitest'
import { onClockDoubt, setServerTime } from '../platform/serverClock'
import { Countdown } from './Countdown'

test('counts the time that has passed, starts again, and ends with its owner', async () => {
  vi.useFakeTimers()
  const countdown = new Countdown()
  countdown.start(60)
  await vi.advanceTimersByTimeAsync(1000)
  expect(countdown.seconds.peek()).toBe(59)
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + 30_000) // the tab was hidden
  vi.setSystemTime(Date.now() - 3_600_000) // the clock was set
  await vi.advanceTimersByTimeAsync(1000)
  // 60 less two ticks of 1 s and the 30 s jump. The device clock, set back, claims more time is
  // left, but the smaller rest wins.
  expect(countdown.seconds.peek()).toBe(28)
  countdown.start(60)
  vi.setSystemTime(Date.now() + 50_000) // the phone slept
  await vi.advanceTimersByTimeAsync(1000)
  // 60 − 50 − 1: here the device clock has the smaller rest.
  expect(countdown.seconds.peek()).toBe(9)
  countdown.start(60)
  setServerTime(Date.now())
  const stopAsking = onClockDoubt(async () => setServerTime(Date.now() - 3_600_000))
  vi.setSystemTime(Date.now() + 3_600_000) // the clock was set
  await vi.advanceTimersByTimeAsync(1000)
  // Device and server time both seem to be up, so the tick first waits for the server's time,
  // which then shows that only 1 s has passed.
  expect(countdown.seconds.peek()).toBe(59)
  stopAsking()
  countdown.start(3)
  await vi.advanceTimersByTimeAsync(3000)
  expect([countdown.seconds.peek(), vi.getTimerCount()]).toEqual([0, 0])
  countdown.start(60)
  countdown.dispose()
  expect(vi.getTimerCount()).toBe(0)
})
