import { isReachable, untilReachable } from '../core/reachability'
import type { Session } from '../core/UserStore'
import type { ApiResponse } from './ApiResponse'

const RETRIES = 3
const RETRY_MS = 5000

/**
 * Loads until it succeeds, with a few retries in each session. Null: the retries are used up, the session has ended, or
 * the same load was started again, and only the newer one counts.
 */
export async function loadWithRetries<T>(
  session: Session,
  name: string,
  load: () => Promise<ApiResponse<T>>,
): Promise<ApiResponse<T> | null> {
  const fresh = session.startJob(name)
  while (true) {
    const answer = await load()
    if (!fresh()) return null
    if (answer.isSuccess && answer.data !== null) return answer
    if (!isReachable.peek()) {
      await untilReachable() // the server never got the request, so this is no retry
    } else {
      const retries = session.retries.get(name) ?? 0
      if (retries >= RETRIES) return null
      session.retries.set(name, retries + 1)
      await untilReachable(RETRY_MS)
    }
    if (!fresh()) return null
  }
}
