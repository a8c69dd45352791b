import { find } from '../../core/services'
import type { Session } from '../../core/UserStore'

const ofLogin = new WeakMap<Session, Map<number, string>>()

/** What one has begun to write, by whom it is for. The next account finds nothing of it. */
export function chatDrafts(): Map<number, string> {
  const { session } = find('UserStore')
  const drafts = (session && ofLogin.get(session)) ?? new Map<number, string>()
  if (session) ofLogin.set(session, drafts)
  return drafts
}
