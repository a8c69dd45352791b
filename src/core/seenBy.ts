import { find } from './services'
import type { Session } from './UserStore'

/** What this login has seen, by what names it: made when it is first asked for, and forgotten with the login. */
export function seenBy<K, V>(make: (key: K) => V): (key: K) => V {
  const logins = new WeakMap<Session, Map<K, V>>()
  return (key) => {
    const session = find('UserStore').session!
    const seen = logins.get(session) ?? new Map<K, V>()
    logins.set(session, seen)
    const one = seen.get(key) ?? make(key)
    seen.set(key, one)
    return one
  }
}
