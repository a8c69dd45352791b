import { oncePerLogin } from './oncePerLogin'

/** As `oncePerLogin`, with one value for each key: what was loaded about a person, say. */
export function cachedPerLogin<K, V>(make: (key: K) => V): (key: K) => V {
  const cache = oncePerLogin(() => new Map<K, V>())
  return (key) => {
    const known = cache()
    const one = known.get(key) ?? make(key)
    known.set(key, one)
    return one
  }
}
