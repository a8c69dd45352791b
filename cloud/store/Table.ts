import type { Database, RangeOptions } from 'lmdb'

/** Records by their key, in the order of their keys. A record that was read never changes: `put` or `change` writes a new one. */
export class Table<V, K extends Key = number> {
  constructor(
    readonly name: string,
    private records: Database<V, any>,
    private checkStep: () => void,
  ) {}

  get = (key: K): Readonly<V> | undefined => (isPossible(key) ? this.records.get(key) : undefined)
  has = (key: K): boolean => isPossible(key) && this.records.doesExist(key)

  put(key: K, value: V): Readonly<V> {
    this.checkStep()
    this.records.putSync(key, value)
    return value
  }

  /** Changes some fields of a record, and gives the new one. */
  change(key: K, changes: Partial<V>): Readonly<V> {
    const before = this.get(key)
    if (before === undefined) throw new Error(`${this.name} holds no ${String(key)}`)
    return this.put(key, { ...before, ...changes })
  }

  /** Gives whether there was one. */
  remove(key: K): boolean {
    this.checkStep()
    return isPossible(key) && this.records.removeSync(key)
  }

  removeAll(range: Range<K> = {}) {
    for (const key of this.keys(range)) this.remove(key)
  }

  /** Reads one record after the other, until the loop around it ends: for whoever needs only the first ones. */
  *walk(range: Omit<Range<K>, 'fits'> = {}): Generator<[K, Readonly<V>]> {
    for (const { key, value } of this.records.getRange(optionsOf(range))) yield [key, value]
  }

  keys = (range: Range<K> = {}): K[] => [...this.records.getKeys(optionsOf(range))]
  values = (range: Range<K, V> = {}): Readonly<V>[] => this.entries(range).map(([, value]) => value)

  entries({ fits, limit = Infinity, ...range }: Range<K, V> = {}): [K, Readonly<V>][] {
    const found: [K, Readonly<V>][] = []
    for (const entry of this.walk(range)) {
      if (!fits || fits(entry[1])) found.push(entry)
      if (found.length >= limit) break
    }
    return found
  }

  count = (range: Range<K> = {}): number => this.records.getKeysCount(optionsOf(range))

  /** The first that fits. */
  find = (fits: (value: Readonly<V>) => boolean, range: Range<K, V> = {}): Readonly<V> | undefined =>
    this.values({ ...range, fits, limit: 1 })[0]
}

type Part = string | number
export type Key = Part | readonly Part[]

/** Which records, in the order of their keys: from `from` on, up to but without `to`, or all whose key begins with `under`. */
export interface Range<K, V = unknown> {
  under?: readonly Part[]
  from?: K
  to?: K
  /** From the last one to the first. */
  isReversed?: boolean
  /** Keeps only those that fit. Reading stops once `limit` of them are found. */
  fits?: (value: Readonly<V>) => boolean
  limit?: number
}

// Bytes sort behind every number and text.
const LAST = Buffer.from([0xff])

// The database refuses longer keys, so nothing is stored under them. People may ask with any text.
const LONGEST_TEXT = 500
const isPossible = (key: Key): boolean =>
  typeof key === 'string' ? key.length <= LONGEST_TEXT : typeof key === 'number' || key.every(isPossible)

function optionsOf<K extends Key>({ under, from, to, isReversed = false, limit }: Range<K>): RangeOptions {
  const first = from ?? under
  const end = to ?? (under && [...under, LAST])
  const [start, stop] = isReversed ? [end, first] : [first, end]
  return {
    reverse: isReversed,
    limit,
    ...(start !== undefined && { start: start as any }),
    ...(stop !== undefined && { end: stop as any }),
    // Read backwards, a range would hold its end and not its beginning.
    ...(isReversed && { exclusiveStart: true, inclusiveEnd: true }),
  }
}
