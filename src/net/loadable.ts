import { batch, type ReadonlySignal, reactive } from '../core/reactive'
import { serverValue } from '../core/serverValue'
import { type DataKind, upToDate } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'

interface Options<T> {
  /** What the page before has handed over: it shows until there is an answer. */
  known?: T | null
  /** Runs once it is known, unless the page before had handed it over. */
  onFirst?: (value: T) => void
  /** Runs for each answer that is taken over. `isFirst`: nothing was known before. */
  onKnown?: (value: T, isFirst: boolean) => void
  /** Loads again when one of these has changed. */
  on?: readonly DataKind[]
  /** It begins anew with each day. */
  isDaily?: boolean
}

/** What the server knows and a page shows. */
export interface Loadable<T> {
  /** Null: not known yet, or failed; never that there is none. */
  readonly value: T | null
  /** Why it is not known. Null while it loads, and once it is known. */
  readonly failure: ReadonlySignal<ApiResponse<unknown> | null>
  /** Loads it, also after a failure. What is known stays until the answer is there, and if it fails. */
  load(): Promise<unknown>
}

/** A value that is loaded as `upToDate` does it. `LoadableView` draws it. Nothing loads before the first `load()`. */
export function loadable<T>(
  ask: () => Promise<ApiResponse<T>>,
  { known = null, onFirst, onKnown, on, isDaily }: Options<T> = {},
) {
  const signal = serverValue<T | null>(known)
  const failure = reactive<ApiResponse<T> | null>(null)
  const load = upToDate(
    () => {
      failure.value = null
      return ask()
    },
    {
      show: (answer) =>
        batch(() => {
          const isFirst = signal.peek() === null
          signal.take(answer)
          const value = signal.peek()
          if (value === null) failure.value = answer
          else if (answer.data !== null) {
            if (isFirst) onFirst?.(value)
            onKnown?.(value, isFirst)
          }
        }),
      on,
      isDaily,
    },
  )
  return {
    get value() {
      return signal.value
    },
    peek: () => signal.peek(),
    /** For what the person or a message changes: see `serverValue`. */
    signal,
    failure,
    load,
    freshen: load.freshen,
    dispose: load.dispose,
  }
}
