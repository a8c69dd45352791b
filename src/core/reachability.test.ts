import { afterEach, expect, test, vi } from 'vitest'
import {
  isReachable,
  recoveryCount,
  reportNoAnswer,
  retryOnceReachable,
  retryOnceReachableFromView,
  setServerProbe,
} from './reachability'

afterEach(() => void vi.useRealTimers())

test('a server that gives no answer is asked until it does, and what failed is tried again then, once', async () => {
  vi.useFakeTimers()
  let isUp = false
  setServerProbe(async () => isUp)
  const tries = vi.fn()
  retryOnceReachable(tries)
  reportNoAnswer()
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([false, 0])
  isUp = true
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([true, 1])
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(1000)
  expect(tries).toHaveBeenCalledOnce()
})

test('one address that always fails has the rest asked again ever more seldom', async () => {
  vi.useFakeTimers()
  setServerProbe(async () => true)
  const before = recoveryCount.value
  const stop = recoveryCount.subscribe(() => setTimeout(reportNoAnswer, 10))
  await vi.advanceTimersByTimeAsync(120_000)
  stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(recoveryCount.value - before).toBeLessThan(10)
})

test('where short breaks follow one another, a long one is noticed at once, and so is its end', async () => {
  vi.useFakeTimers()
  let isUp = true
  setServerProbe(async () => isUp)
  for (let breaks = 0; breaks < 6; breaks++) {
    reportNoAnswer()
    await vi.advanceTimersByTimeAsync(3000)
  }
  const tries = vi.fn()
  retryOnceReachable(tries)
  isUp = false
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([false, 0])
  isUp = true
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([true, 1])
})

test('what is drawn after the answer that it waits for is tried again all the same, once', async () => {
  vi.useFakeTimers()
  setServerProbe(async () => true)
  const tries = vi.fn(() => void retryOnceReachableFromView(tries)) // it fails each time
  await vi.advanceTimersByTimeAsync(60_000)
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(500)
  retryOnceReachableFromView(tries)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tries).toHaveBeenCalledOnce()
})
