/*
 * Runs slow and hanging loads on fake time, against a server probe that the tests answer
 * themselves. `watch` puts a spy in the place of the global `stop`, so the tests count its calls.
 * Where a load hangs, the spy also ends it, as the browser would; slow loads end by their own
 * timers and must not cause a call.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { loadCode, watchForLostFiles } from './lostFiles'
import { reportNoAnswer, sendingFile, setServerProbe } from './reachability'

/**
 * Plays a cut: the probe says no for `ms`, then yes, with 8 more seconds for the code to react.
 */
const isReachedAfter = async (ms: number) => {
  let isUp = false
  setServerProbe(async () => isUp)
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(ms)
  isUp = true
  await vi.advanceTimersByTimeAsync(8000)
}

function watch(onStop = () => {}) {
  vi.useFakeTimers()
  const stop = vi.fn(onStop)
  vi.stubGlobal('stop', stop)
  const unwatch = watchForLostFiles()
  onTestFinished(() => {
    unwatch()
    vi.useRealTimers()
  })
  return stop
}

test('while files come, however slowly, none is given up', async () => {
  const stop = watch()
  // The loads end at 0, 4, 8 and so on up to 28 seconds; the 48.1 seconds that pass below cover
  // the last one.
  const loads = Array.from({ length: 8 }, (_, at) => loadCode(() => new Promise((go) => setTimeout(go, at * 4000))))
  await isReachedAfter(100)
  await vi.advanceTimersByTimeAsync(40_000)
  await Promise.all(loads)
  expect(stop).not.toHaveBeenCalled()
})

test('code that hangs is given up soon after each cut, in the third tunnel as well', async () => {
  let giveUp = () => {}
  const stop = watch(() => giveUp())
  for (const tunnel of [1, 2, 3]) {
    const loading = loadCode(() => new Promise((_, fail) => (giveUp = () => fail(new Error('stopped')))))
    // Attached before time moves on: the load fails while the timers run, and would otherwise be
    // an unhandled rejection.
    const ended = expect(loading).rejects.toThrow('stopped')
    await isReachedAfter(10_000)
    expect(stop).toHaveBeenCalledTimes(tunnel)
    await ended
    await vi.advanceTimersByTimeAsync(60_000)
  }
})

test('what begins to hang while something slow still comes is given up, too', async () => {
  let giveUp = () => {}
  const stop = watch(() => giveUp())
  setServerProbe(async () => true)
  void loadCode(() => new Promise((go) => setTimeout(go, 4000)))
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(3000)
  const hangs = loadCode(() => new Promise<void>((end) => (giveUp = end)))
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(12_000)
  expect(stop).toHaveBeenCalledOnce()
  await hangs
})

test('what waits behind a photo that is being sent does not end it', async () => {
  const stop = watch()
  const pass = (ms: number) => new Promise<void>((go) => setTimeout(go, ms))
  const photo = sendingFile(() => pass(40_000))
  const code = loadCode(() => pass(45_000))
  setServerProbe(async () => true)
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(45_000)
  await Promise.all([photo, code])
  expect(stop).not.toHaveBeenCalled()
})
