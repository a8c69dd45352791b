import { effect, type ReadonlySignal, untracked } from './reactive'

/** Calls `run` if the signal is true, and each time that it becomes so. */
export const whenTrue = (watched: ReadonlySignal<boolean>, run: () => unknown): (() => void) =>
  effect(() => {
    if (watched.value) untracked(run)
  })
