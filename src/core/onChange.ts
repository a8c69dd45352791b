import { effect, type ReadonlySignal, untracked } from './reactive'

/** Runs on each change of the value, but not for the first one. */
export function onChange<T>(watched: ReadonlySignal<T>, run: (now: T) => void): () => void {
  let isFirst = true
  return effect(() => {
    const now = watched.value
    if (!isFirst) untracked(() => run(now))
    isFirst = false
  })
}
