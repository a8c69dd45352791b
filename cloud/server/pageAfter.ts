import type { Key, Table } from '../store/Table'

const SIZE = 20

interface Options<V> {
  /** What the keys begin with. */
  under?: readonly (string | number)[]
  size?: number
  isOldestFirst?: boolean
  isShown?: (value: Readonly<V>) => boolean
}

const idIn = (key: Key) => (typeof key === 'object' ? key.at(-1) : key)

/**
 * The page of a table that follows the record `lastId`, the newest first. The table's keys are, or end with, the id of
 * a record. None is skipped or repeated when others come and go between two pages.
 */
export function pageAfter<V, K extends Key>(
  lastId: string,
  table: Table<V, K>,
  { under, size = SIZE, isOldestFirst = false, isShown }: Options<V> = {},
) {
  const last = Number(lastId)
  const at = (id: number) => (under ? [...under, id] : id) as unknown as K
  const rest = last ? (isOldestFirst ? { from: at(last + 1) } : { to: at(last) }) : {}
  const entries = table.entries({ under, ...rest, isReversed: !isOldestFirst, limit: size, fits: isShown })
  return {
    keys: entries.map(([key]) => key),
    items: entries.map(([, value]) => value),
    lastId: String(entries.length ? idIn(entries.at(-1)![0]) : ''),
  }
}
