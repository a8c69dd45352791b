/** A value that knows how to compare itself: every model does. */
interface Comparable {
  equals(other: unknown): boolean
}

const isComparable = (value: object): value is Comparable => typeof (value as Partial<Comparable>).equals === 'function'

/** By value: lists in order, sets and maps in any order, models field by field; null equals null only. */
export function deepEquals(a: unknown, b: unknown): boolean {
  if (a === b) return true
  // With a primitive or null on either side, `Object.is` adds one case to `===`: NaN equals NaN.
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return Object.is(a, b)
  if (isComparable(a)) return a.equals(b)
  if (Array.isArray(a)) {
    return Array.isArray(b) && a.length === b.length && a.every((item, at) => deepEquals(item, b[at]))
  }
  if (a instanceof Map)
    return b instanceof Map && a.size === b.size && [...a].every(([key, value]) => hasEntry(b, key, value))
  if (a instanceof Set) return b instanceof Set && a.size === b.size && hasMatches([...a], [...b])
  if (a instanceof Date) return b instanceof Date && a.getTime() === b.getTime()
  // Instances of a class without `equals` get this far, and count as equal only when they are the
  // same object.
  if (Object.getPrototypeOf(a) !== Object.getPrototypeOf(b) || !isPlain(a)) return false
  const keys = Object.keys(a)
  // Equal counts alone would not do: without `hasOwn`, `{x: undefined}` would equal `{y:
  // undefined}`.
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEquals(a[key as never], b[key as never]))
  )
}

const isPlain = (value: object) => {
  const prototype = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

function hasEntry(map: Map<unknown, unknown>, key: unknown, value: unknown): boolean {
  if (map.has(key)) return deepEquals(value, map.get(key))
  // `has` settles primitive keys; object keys may be equal without being identical, so they need
  // the slow search.
  return typeof key === 'object' && [...map].some((entry) => deepEquals(key, entry[0]) && deepEquals(value, entry[1]))
}

/**
 * Uses up `others`, so callers pass a copy, of the same length as `items`.
 */
function hasMatches(items: unknown[], others: unknown[]): boolean {
  return items.every((item) => {
    const at = others.findIndex((other) => deepEquals(item, other))
    // A partner counts once: [{n: 1}, {n: 1}] against [{n: 1}, {n: 2}] fails at the second item.
    if (at >= 0) others.splice(at, 1)
    return at >= 0
  })
}
