import { expect, onTestFinished, test, vi } from 'vitest'
import { loadCode, watchForLostFiles } from './lostFiles'
import { reportNoAnswer, setServerProbe } from './reachability'

const isReachedAfter = async (ms: number) => {
  let isUp = false
  setServerProbe(async () => isUp)
  reportNoAnswer()
  await vi.advanceTimersByTimeAsync(ms)
  isUp = true
  await vi.advanceTimersByTimeAsync(8000)
}

test('code that hangs is given up soon after each cut, in the third tunnel as well', async () => {
  vi.useFakeTimers()
  let giveUp = () => {}
  const stop = vi.fn(() => giveUp())
  vi.stubGlobal('stop', stop)
  const unwatch = watchForLostFiles()
  onTestFinished(() => {
    unwatch()
    vi.useRealTimers()
  })
  for (const tunnel of [1, 2, 3]) {
    const loading = loadCode(() => new Promise((_, fail) => (giveUp = () => fail(new Error('stopped')))))
    const ended = expect(loading).rejects.toThrow('stopped')
    await isReachedAfter(10_000)
    expect(stop).toHaveBeenCalledTimes(tunnel)
    await ended
    await vi.advanceTimersByTimeAsync(60_000)
  }
})
