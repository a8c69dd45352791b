import { batch, type ReadonlySignal, reactive } from '../core/reactive'
import { type ServerValue, serverValue } from '../core/serverValue'
import { type Subject, upToDate } from '../core/upToDate'
import type { ApiResponse } from './ApiResponse'

interface Options<T> {
  /** What was known before, such as the last answer: it shows until a new one is there. */
  value?: ServerValue<T | null>
  /** Runs for each answer that is taken over. `isFirst`: nothing was known before. */
  onKnown?: (value: T, isFirst: boolean) => void
  /** Loads again when one of these has changed. */
  on?: readonly Subject[]
}

/** What the server knows and a page shows. Null: not known yet, or failed; never that there is none. */
export interface Loadable<T> extends ServerValue<T | null> {
  /** Why it is not known. Null while it loads, and once it is known. */
  readonly failure: ReadonlySignal<ApiResponse<T> | null>
  /** Loads it, also after a failure. What is known stays until the answer is there, and if it fails. */
  readonly load: () => Promise<ApiResponse<T> | null>
  /** See `upToDate`. */
  freshen(): void
  renew(): void
  dispose(): void
}

/** A value that is loaded as `upToDate` does it. `LoadableView` draws it. Nothing loads before the first `load()`. */
export function loadable<T>(
  ask: () => Promise<ApiResponse<T>>,
  { value = serverValue<T | null>(null), onKnown, on }: Options<T> = {},
): Loadable<T> {
  const failure = reactive<ApiResponse<T> | null>(null)
  const load = upToDate(
    () => {
      failure.value = null
      return ask()
    },
    {
      show: (answer) =>
        batch(() => {
          const isFirst = value.peek() === null
          value.take(answer)
          const known = value.peek()
          if (known === null) failure.value = answer
          else if (answer.data !== null) onKnown?.(known, isFirst)
        }),
      on,
    },
  )
  const { freshen, renew, dispose } = load
  return Object.assign(value, { failure, load, freshen, renew, dispose })
}
