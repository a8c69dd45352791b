import { effect, type ReadonlySignal } from './reactive'

/** Settles as soon as the signal is true. */
export const untilTrue = (watched: ReadonlySignal<boolean>) =>
  new Promise<void>((go) => {
    const stop = effect(() => {
      if (!watched.value) return
      queueMicrotask(() => stop())
      go()
    })
  })
