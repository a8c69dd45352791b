/**
 * Finds the row nearest to the middle of the screen in a newer list. Null: nothing of what stood there is left.
 * `isCertain`: most of the rows around it are there too, and not only those above the screen.
 */
export function findPlace({ ids: before, from, to }: RowsInView, ids: readonly RowId[]) {
  const middle = (from + to) >> 1
  const isSame = (at: number) => at < ids.length && ids[at] === before[at]
  if (from < to && isSame(from) && isSame(middle) && isSame(to - 1))
    return { before: middle, now: middle, isCertain: true }

  const indexes = new Map(ids.map((id, index) => [id, index]))
  const first = Math.max(0, from - AROUND)
  const around = before.slice(first, to + AROUND)
  const left = around.flatMap((id, at) => {
    const now = indexes.get(id)
    return now === undefined ? [] : { before: first + at, now }
  })
  const inOrder = stillInOrder(left)
  const distance = (row: Place) => Math.abs(row.before - middle)
  const [nearest] = inOrder.toSorted((one, other) => distance(one) - distance(other))
  if (!nearest) return null
  return { ...nearest, isCertain: 2 * left.length > around.length && inOrder.at(-1)!.before >= from }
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

/** The index of a row in the list as it was seen, and as it is now. */
interface Place {
  before: number
  now: number
}

/** So many rows above and below the screen help to find its place. */
const AROUND = 10

const longest = (chains: readonly (readonly Place[])[]) =>
  chains.reduce((best, chain) => (chain.length > best.length ? chain : best), [])

/** Those that still follow one another. The others have moved away, as somebody who has left and come back. */
function stillInOrder(rows: readonly Place[]) {
  const chains: (readonly Place[])[] = []
  for (const row of rows) chains.push([...longest(chains.filter((chain) => chain.at(-1)!.now < row.now)), row])
  return longest(chains)
}
