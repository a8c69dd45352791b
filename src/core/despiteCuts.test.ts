/*
 * Drives `despiteCuts` with work that ends by its abort signal, and makes a cut by writing the
 * current time to `cutAt`.
 */
import { expect, test } from 'vitest'
import { speedUpTime } from '../../testing/speedUpTime'
import { despiteCuts } from './despiteCuts'
import { cutAt, setServerProbe } from './reachability'

test('what is slow may take its time, however quickly others are answered; after a cut it begins anew', async () => {
  speedUpTime()
  setServerProbe(async () => true)
  const signals: AbortSignal[] = []
  const work = despiteCuts((signal) => {
    signals.push(signal)
    return new Promise((go, fail) => {
      signal.addEventListener('abort', fail)
      // The first attempt can end only by being aborted; the second succeeds at once.
      if (signals.length === 2) go('done')
    })
  })
  await new Promise((go) => setTimeout(go, 60_000))
  // After a minute there is still one attempt, and it has not been aborted.
  expect(signals.map(({ aborted }) => aborted)).toEqual([false])
  cutAt.value = performance.now()
  expect(await work).toBe('done')
})

test('what was cancelled begins no more', async () => {
  const page = new AbortController()
  const work = despiteCuts(
    (signal) => new Promise((_, fail) => signal.addEventListener('abort', () => fail(new Error('over')))),
    page.signal,
  )
  page.abort()
  // A cut after the cancel starts no second attempt, because the outer signal is already aborted.
  cutAt.value = performance.now()
  await expect(work).rejects.toThrow('over')
})
