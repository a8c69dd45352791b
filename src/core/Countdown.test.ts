import { expect, test, vi } from 'vitest'
import { Countdown } from './Countdown'

test('counts by the clock, starts again, and ends with its owner', async () => {
  vi.useFakeTimers()
  const countdown = new Countdown()
  countdown.start(60)
  await vi.advanceTimersByTimeAsync(1000)
  expect(countdown.seconds.peek()).toBe(59)
  vi.setSystemTime(Date.now() + 30_000) // the tab was hidden
  await vi.advanceTimersByTimeAsync(1000)
  expect(countdown.seconds.peek()).toBe(28)
  countdown.start(3)
  await vi.advanceTimersByTimeAsync(3000)
  expect([countdown.seconds.peek(), vi.getTimerCount()]).toEqual([0, 0])
  countdown.start(60)
  countdown.dispose()
  expect(vi.getTimerCount()).toBe(0)
})
