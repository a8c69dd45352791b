const SIZE = 20

/**
 * The next page of a list, newest first, and the text that asks for the one after it. It holds though records
 * come and go between two pages.
 */
export function pageAfter<T extends { id: number }>(lastId: string | undefined, records: readonly T[]) {
  const limit = Number(lastId) || Number.POSITIVE_INFINITY
  const items = records
    .filter((record) => record.id < limit)
    .sort((one, other) => other.id - one.id)
    .slice(0, SIZE)
  return { items, lastId: String(items.at(-1)?.id ?? '') }
}
