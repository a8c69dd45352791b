import { findOrNull } from '../core/services'

/** Whoever calls it while an answer is on its way gets that one. The next login asks anew: its own would be cancelled. */
export function shareAnswer<T>(ask: () => Promise<T>): () => Promise<T> {
  const open = new Map<unknown, Promise<T>>()
  return () => {
    const session = findOrNull('UserStore')?.session
    const answer = open.get(session) ?? ask().finally(() => open.delete(session))
    open.set(session, answer)
    return answer
  }
}
