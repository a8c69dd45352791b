import { find } from './services'
import type { Session } from './UserStore'
import { openForLong } from './upToDate'

/** Something that each login has one of: made when it is first asked for, and forgotten with the login. */
export function ofLogin<T>(make: (session: Session) => T): () => T {
  const known = new WeakMap<Session, T>()
  return () => {
    const session = find('UserStore').session!
    const one = known.get(session) ?? openForLong(() => make(session))
    known.set(session, one)
    return one
  }
}
