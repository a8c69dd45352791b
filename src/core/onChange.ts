import { effect, type ReadonlySignal, untracked } from './reactive'

/** Runs each time that the value changes, and not for what it is now. */
export function onChange<T>(watched: ReadonlySignal<T>, run: (now: T) => void): () => void {
  let isFirst = true
  return effect(() => {
    const now = watched.value
    if (!isFirst) untracked(() => run(now))
    isFirst = false
  })
}
