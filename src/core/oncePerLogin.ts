import { find } from './services'
import type { Session } from './UserStore'
import { openAlwaysVisible } from './upToDate'

/** Makes a value when it is first needed in a login, and keeps it until that login ends. */
export function oncePerLogin<T>(make: (session: Session) => T): () => T {
  const made = new WeakMap<Session, T>()
  return () => {
    const session = find('UserStore').session!
    const one = made.get(session) ?? openAlwaysVisible(() => make(session))
    made.set(session, one)
    return one
  }
}
