import { expect, onTestFinished, test, vi } from 'vitest'
import { Pauses } from './Pauses'

test('who asks a hundred times a second gets a connection now and then, the last one asked for, and others at once', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const pauses = new Pauses()
  const begun: string[] = []
  const ask = (listener: string, call: number) => pauses.run(listener, () => begun.push(`${listener} ${call}`))
  // One minute of asking. The pauses double from 500 to 8000 ms, so work begins at 0, 0.5, 1.5,
  // 3.5, 7.5 and 15.5 s, then every 8 s: eleven times.
  for (let call = 1; call <= 6000; call++) {
    ask('foe', call)
    vi.advanceTimersByTime(10)
  }
  expect(begun.length).toBeLessThan(15)
  ask('mei', 1)
  expect(begun.at(-1)).toBe('mei 1')
  vi.advanceTimersByTime(10_000)
  expect(begun.at(-1)).toBe('foe 6000')
  vi.advanceTimersByTime(20_000)
  // The calm has reset the pause to 500 ms: 2 runs at once, and 4 replaces the waiting 3.
  for (const call of [2, 3, 4]) ask('mei', call)
  expect(begun.at(-1)).toBe('mei 2')
  vi.advanceTimersByTime(500)
  expect(begun.at(-1)).toBe('mei 4')
})
