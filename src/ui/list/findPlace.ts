/** Finds the row nearest to the middle of the screen in a newer list. Null: nothing is left of the list. */
export function findPlace({ ids: before, from, to }: RowsInView, ids: readonly RowId[]): Place | null {
  const middle = (from + to) >> 1
  const isSame = (at: number) => at < ids.length && ids[at] === before[at]
  if (from < to && isSame(from) && isSame(middle) && isSame(to - 1)) return { before: middle, now: middle }

  const indexes = new Map(ids.map((id, index) => [id, index]))
  let nearest: Place | null = null
  const distance = (row: Place) => Math.abs(row.before - middle)
  for (let row = lastInOrder(before, indexes); row; row = row.previous)
    if (!nearest || distance(row) < distance(nearest)) nearest = row
  return nearest
}

export type RowId = string | number | bigint

/** The rows of a list, and which of them can be seen: from `from` up to, but without, `to`. */
export interface RowsInView {
  ids: readonly RowId[]
  from: number
  to: number
  /** The list stands at its beginning: what comes on top is seen, and pushes the others down. */
  isAtStart: boolean
}

/** For a list that is not drawn. */
export const NOTHING_SEEN: RowsInView = { ids: [], from: 0, to: 0, isAtStart: true }

/** The index of a row in the list as it was seen, and as it is now. */
interface Place {
  before: number
  now: number
}

interface Linked extends Place {
  previous: Linked | null
}

/**
 * Links the rows that still follow one another, as many as there are. The others have moved away, as somebody who has
 * left and come back.
 */
function lastInOrder(before: readonly RowId[], indexes: ReadonlyMap<RowId, number>): Linked | null {
  /** For each length: the chain whose last row stands highest now. */
  const chains: Linked[] = []
  for (const [at, id] of before.entries()) {
    const now = indexes.get(id)
    if (now === undefined) continue
    const longest = chains.findLastIndex((last) => last.now < now)
    chains[longest + 1] = { before: at, now, previous: chains[longest] ?? null }
  }
  return chains.at(-1) ?? null
}
