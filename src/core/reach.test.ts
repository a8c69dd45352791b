/*
 * Runs the retry logic on a fake clock: a probe set by each test plays the server, and counters
 * show how often failed work ran again. The module's state outlives a test, so one may start with
 * the pause that another left behind.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { doubtReach, isReachable, onceReached, onceReachedFromView, recoveries, useSignOfLife } from './reach'

afterEach(() => void vi.useRealTimers())

test('a server that gives no answer is asked until it does, and what failed is tried again then, once', async () => {
  vi.useFakeTimers()
  let isUp = false
  useSignOfLife(async () => isUp)
  const tries = vi.fn()
  onceReached(tries)
  doubtReach()
  doubtReach()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([false, 0])
  isUp = true
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([true, 1])
  // The server answers again 200 ms after this, but the retry dropped its subscription at the
  // first recovery.
  doubtReach()
  await vi.advanceTimersByTimeAsync(1000)
  expect(tries).toHaveBeenCalledOnce()
})

test('one address that always fails has the rest asked again ever more seldom', async () => {
  vi.useFakeTimers()
  useSignOfLife(async () => true)
  const before = recoveries.value
  // Failing 10 ms after each recovery doubles the pause: 1, 2, 4, 8, 16 and 32 s fill 63 of the
  // 120 s.
  const stop = recoveries.subscribe(() => setTimeout(doubtReach, 10))
  await vi.advanceTimersByTimeAsync(120_000)
  stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(recoveries.value - before).toBeLessThan(10)
})

test('where short breaks follow one another, a long one is noticed at once, and so is its end', async () => {
  vi.useFakeTimers()
  let isUp = true
  useSignOfLife(async () => isUp)
  for (let breaks = 0; breaks < 6; breaks++) {
    doubtReach()
    await vi.advanceTimersByTimeAsync(3000)
  }
  const tries = vi.fn()
  onceReached(tries)
  isUp = false
  // Even while a pause runs, this has the server asked after 200 ms. Once it counts as
  // unreachable, its next answer ends the doubt without a pause.
  doubtReach()
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([false, 0])
  isUp = true
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([true, 1])
})

test('what is drawn after the answer that it waits for is tried again all the same, once', async () => {
  vi.useFakeTimers()
  useSignOfLife(async () => true)
  const tries = vi.fn(() => void onceReachedFromView(tries)) // it fails each time
  await vi.advanceTimersByTimeAsync(60_000)
  doubtReach()
  await vi.advanceTimersByTimeAsync(500)
  // The answer came 300 ms ago, so a timer retries in 1500 ms; by then it is 1800 ms old and no
  // second timer starts.
  onceReachedFromView(tries)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tries).toHaveBeenCalledOnce()
})
