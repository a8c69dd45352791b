import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import type { Session } from '../../core/UserStore'
import type { SocialCounts, UserPhotoModel } from '../../models/user'

/** What people's pages showed, beside their records: a page opens with it, and asks the server behind. */
export class SeenPerson {
  readonly album = reactive<readonly UserPhotoModel[] | null>(null)
  readonly counts = reactive<SocialCounts | null>(null)
  /** All that there is has been asked for once. */
  readonly isWhole = reactive(false)
}

// They end with the login.
const seen = new WeakMap<Session, Map<number, SeenPerson>>()

export function seenPerson(userId: number): SeenPerson {
  const session = find('UserStore').session!
  const people = seen.get(session) ?? new Map<number, SeenPerson>()
  const person = people.get(userId) ?? new SeenPerson()
  seen.set(session, people.set(userId, person))
  return person
}
