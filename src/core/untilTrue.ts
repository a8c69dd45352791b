import type { ReadonlySignal } from './reactive'
import { whenTrue } from './whenTrue'

/** Settles as soon as the signal is true, and at the latest after `longestMs`. */
export const untilTrue = (watched: ReadonlySignal<boolean>, longestMs?: number) =>
  new Promise<void>((go) => {
    const timer = longestMs === undefined ? undefined : setTimeout(end, longestMs)
    const stop = whenTrue(watched, end)
    function end() {
      clearTimeout(timer)
      queueMicrotask(() => stop())
      go()
    }
  })
