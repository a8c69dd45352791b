import { isReachable, reached } from '../core/reach'
import type { Session } from '../core/UserStore'
import type { ApiResponse } from './ApiResponse'

const RETRIES = 3
const RETRY_MS = 5000

/**
 * Loads until it succeeds, a few times in a session. Null: the session is over, the answer never came, or it was asked
 * for anew, and an older answer might not know what has changed since.
 */
export async function loadWithRetries<T>(
  session: Session,
  name: string,
  load: () => Promise<ApiResponse<T>>,
): Promise<T | null> {
  const fresh = session.round(name)
  while (true) {
    const answer = await load()
    if (!fresh()) return null
    if (answer.isSuccess && answer.data !== null) return answer.data
    if (!isReachable.peek()) {
      await reached() // nobody has heard the question
    } else {
      const retries = session.retries.get(name) ?? 0
      if (retries >= RETRIES) return null
      session.retries.set(name, retries + 1)
      await reached(RETRY_MS)
    }
    if (!fresh()) return null
  }
}
