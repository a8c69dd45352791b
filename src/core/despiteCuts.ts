import { onAbort } from '../platform/onAbort'
import { onChange } from './onChange'
import { cutAt, expectAnswer } from './reachability'

/**
 * Does what may be done again. What is slow may take its time; only a cut ends it, by the signal that it gets, and then it
 * begins anew.
 */
export async function despiteCuts<T>(work: (signal: AbortSignal) => Promise<T>, outer?: AbortSignal): Promise<T> {
  const attempt = new AbortController()
  const cancel = () => attempt.abort()
  const startedAt = performance.now()
  let isLost = false
  const stopWatching = onChange(cutAt, (time) => {
    if (startedAt > time) return
    isLost = true
    cancel()
  })
  const end = expectAnswer()
  const unlink = onAbort(outer, cancel)
  try {
    const result = await work(attempt.signal)
    if (!isLost || outer?.aborted) return result
  } catch (error) {
    if (!isLost || outer?.aborted) throw error
  } finally {
    unlink()
    stopWatching()
    end()
  }
  return despiteCuts(work, outer)
}
