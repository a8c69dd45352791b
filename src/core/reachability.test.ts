import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import {
  expectAnswer,
  isReachable,
  noteAnswer,
  recoveryCount,
  reportNoAnswer,
  retryOnceReachable,
  retryOnceReachableFromView,
  setServerProbe,
} from './reachability'

// One clock for all: what was answered in one test may not lie ahead in the next.
beforeAll(() => void vi.useFakeTimers())
afterAll(() => void vi.useRealTimers())

test('a server that gives no answer is asked until it does, and what failed is tried again then, once', async () => {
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
  setServerProbe(async () => true)
  const before = recoveryCount.value
  const stop = recoveryCount.subscribe(() => setTimeout(reportNoAnswer, 10))
  await vi.advanceTimersByTimeAsync(120_000)
  stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(recoveryCount.value - before).toBeLessThan(10)
})

test('where short breaks follow one another, a long one is noticed at once, and so is its end', async () => {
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
  setServerProbe(async () => true)
  const tries = vi.fn(() => void retryOnceReachableFromView(tries)) // it fails each time
  await vi.advanceTimersByTimeAsync(60_000)
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(500)
  retryOnceReachableFromView(tries)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tries).toHaveBeenCalledOnce()
})

/** Gives a sign of life after this time. */
const signAfter = (ms: number) => () => new Promise<boolean>((go) => setTimeout(go, ms, true))

test('on a slow connection nothing counts as failed that only takes long, and one waits longer for it', async () => {
  await vi.advanceTimersByTimeAsync(60_000)
  setServerProbe(signAfter(900))
  const before = recoveryCount.value
  const onDead = vi.fn()
  const { end } = expectAnswer({ onDead })
  await vi.advanceTimersByTimeAsync(6000)
  expect([onDead.mock.calls, recoveryCount.value - before, isReachable.value]).toEqual([[], 0, true])
  await vi.advanceTimersByTimeAsync(2000)
  expect(onDead.mock.calls).toEqual([[false]])
  end()
})

test('a server that answers others is there, however long it takes for a sign', async () => {
  await vi.advanceTimersByTimeAsync(60_000)
  setServerProbe(async () => !(await signAfter(3000)())) // given up after three seconds
  const answers = setInterval(noteAnswer, 1000)
  const { end } = expectAnswer()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(isReachable.value).toBe(true)
  clearInterval(answers)
  await vi.advanceTimersByTimeAsync(5000)
  expect(isReachable.value).toBe(false)
  end()
})

test('where answers are slow, a server may take as long to say that it is there, and a cut is noticed all the same', async () => {
  setServerProbe(async () => true)
  await vi.advanceTimersByTimeAsync(60_000)
  let signMs = 4000
  setServerProbe(async (limitMs) => {
    await signAfter(Math.min(signMs, limitMs))()
    return signMs <= limitMs
  })
  const seen = vi.fn()
  const stop = isReachable.subscribe(seen)
  noteAnswer(2000)
  const slow = expectAnswer()
  await vi.advanceTimersByTimeAsync(10_000)
  slow.end()
  expect(seen.mock.calls).toEqual([[true]])
  signMs = Number.POSITIVE_INFINITY
  const lost = expectAnswer()
  await vi.advanceTimersByTimeAsync(14_000)
  expect(seen.mock.lastCall).toEqual([false])
  signMs = 100
  await vi.advanceTimersByTimeAsync(5000)
  expect(seen.mock.lastCall).toEqual([true])
  lost.end()
  stop()
})
