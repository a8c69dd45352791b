import { ofLogin } from './ofLogin'

/** What this login has seen, by what names it: made when it is first asked for, and forgotten with the login. */
export function seenBy<K, V>(make: (key: K) => V): (key: K) => V {
  const all = ofLogin(() => new Map<K, V>())
  return (key) => {
    const seen = all()
    const one = seen.get(key) ?? make(key)
    seen.set(key, one)
    return one
  }
}
