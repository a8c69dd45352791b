import type { Table } from './store/Table'

const SIZE = 20

/**
 * The next page of what lies `under` a key, newest first, and the text that asks for the one after it. The keys end
 * with the number of a record, so it holds though records come and go between two pages.
 */
export function pageAfter<V, K extends readonly (string | number)[]>(
  lastId: string,
  table: Table<V, K>,
  under: readonly (string | number)[],
) {
  const limit = Number(lastId)
  const to = limit ? ([...under, limit] as unknown as K) : undefined
  const entries = table.entries({ under, to, isReversed: true, limit: SIZE })
  return { items: entries.map(([, value]) => value), lastId: String(entries.at(-1)?.[0].at(-1) ?? '') }
}
