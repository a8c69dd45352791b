/*
 * Plays servers that refuse, answer late or fall silent, all on one fake clock, and checks what
 * the shared watch concludes: whether the server is reachable, when failed work is retried and
 * which requests a cut has lost. A request left waiting has the server asked, and the probe's
 * delays decide how that ends. The watch keeps its state from test to test.
 */
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import {
  cutAt,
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
  // A refused question is put again after 1000 ms, not 3000, so this second is enough.
  await vi.advanceTimersByTimeAsync(1000)
  expect([isReachable.value, tries.mock.calls.length]).toEqual([true, 1])
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(1000)
  expect(tries).toHaveBeenCalledOnce()
})

test('one address that always fails has the rest asked again ever more seldom', async () => {
  setServerProbe(async () => true)
  const before = recoveryCount.value
  // Each recovery brings a new failure 10 ms later, so the pause doubles from 3 s to 6, 12, 24 and
  // 48 s, then stops at 60. Answers within a pause raise no count.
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
  // The watch is still in doubt and asks every 3 s; after six rounds of 3 s its next question
  // falls 200 ms from here.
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
  // Only 300 ms after the recovery, this sets a timer of 1500 ms. Its retry comes 1800 ms after
  // the recovery, too late for a second timer.
  retryOnceReachableFromView(tries)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tries).toHaveBeenCalledOnce()
})

/** Answers the questions with these delays, one after another, and all further ones with the last. */
function answerAfter(...delays: number[]) {
  // From 8500 ms on, Infinity included, the promise gives false just at the limit, which marks the
  // question as lost; 8000 ms still gives true.
  setServerProbe((limitMs) => {
    const ms = delays.length > 1 ? delays.shift()! : delays[0]!
    return new Promise((go) => setTimeout(go, Math.min(ms, limitMs), ms < limitMs))
  })
}

/** A request that gets no answer, and whether it is lost. */
function sendRequest() {
  const sentAt = performance.now()
  const end = expectAnswer()
  // Without this the interval would go on raising doubts in the tests that follow.
  onTestFinished(end)
  return () => sentAt < cutAt.value
}

test.each([
  // Where a connection has to be opened first, it takes longer than for the next question.
  ['however slow a line is', [8000, 2700, 2700, 8000, 2700]],
  ['where one answer takes long and the next comes at once', [4000, 100, 6000, 100, 100, 6000, 3000, 100]],
])('%s, nothing on it counts as lost, nor as failed', async (_, delays) => {
  await vi.advanceTimersByTimeAsync(60_000)
  const before = recoveryCount.value
  // In the first row the question asked at 1000 ms is answered at 9000, after the one asked at
  // 4000, answered at 6700. Being overtaken is no cut: a question must run out of time.
  answerAfter(...delays)
  const isLost = sendRequest()
  const seen = vi.fn()
  onTestFinished(isReachable.subscribe(seen))
  await vi.advanceTimersByTimeAsync(60_000)
  expect([isLost(), recoveryCount.value - before, seen.mock.calls]).toEqual([false, 0, [[true]]])
})

test('a cut is known by a question that ran out of time, though a later one was answered; what was sent since then is not lost', async () => {
  await vi.advanceTimersByTimeAsync(60_000)
  const before = recoveryCount.value
  answerAfter(100, Number.POSITIVE_INFINITY, 400)
  const end = expectAnswer()
  await vi.advanceTimersByTimeAsync(1100) // the server was asked just before the cut, and answered
  end()
  // Sent at 1100 ms. The question of 2100 gets no answer, that of 5100 gets one at 5500. When the
  // former runs out at 10600, cutAt becomes 5100: after this request, but before the one sent at
  // 6100.
  const isLost = sendRequest()
  await vi.advanceTimersByTimeAsync(5000)
  const isNextLost = sendRequest()
  await vi.advanceTimersByTimeAsync(4900) // a request waits ten seconds
  expect([isLost(), isNextLost(), recoveryCount.value - before]).toEqual([true, false, 1])
})

test('a server that answers others is there, however long it takes for a sign', async () => {
  await vi.advanceTimersByTimeAsync(60_000)
  answerAfter(Number.POSITIVE_INFINITY)
  const answers = setInterval(noteAnswer, 1000)
  sendRequest()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(isReachable.value).toBe(true)
  clearInterval(answers)
  // The last answer is noted at 30 s. The question asked at 31 s is the first with none since, and
  // it runs out at 39.5 s.
  await vi.advanceTimersByTimeAsync(15_000)
  expect(isReachable.value).toBe(false)
  answerAfter(100)
  await vi.advanceTimersByTimeAsync(5000)
  expect(isReachable.value).toBe(true)
})
