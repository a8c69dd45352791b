import { useCallback, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { findPlace, type RowId, type RowsInView } from './findPlace'
import type { PagedListController } from './PagedListController'
import { isAtStart, type Rows } from './useVirtualRows'

/**
 * Once one has scrolled down a list, what one reads stays in its place, whatever comes and goes around it. Gives what
 * `useVirtualRows` needs for that; call `follow` with what that gives.
 */
export function useKeptPlace(list: PagedListController<any, any>, ids: readonly RowId[], columns: number) {
  const drawn = useRef<Drawn | null>(null)
  const { keys, heldRow, isLost } = useMemo(() => {
    const before = drawn.current && rowsInView(drawn.current)
    if (!before || before.isAtStart) return { keys: keysOf(ids, columns, undefined), isLost: false }
    const place = findPlace(before, ids)
    return { keys: keysOf(ids, columns, place?.now), heldRow: place?.before, isLost: !place }
  }, [ids, columns])

  useLayoutEffect(() => {
    list.rowsInView = () => drawn.current && rowsInView(drawn.current)
    return () => {
      list.rowsInView = () => null
    }
  }, [list])
  useLayoutEffect(() => {
    const { rows } = drawn.current!
    if (isLost) rows.scrollToOffset(rows.options.scrollMargin)
  }, [keys])

  return {
    count: keys.length,
    getItemKey: useCallback((row: number) => keys[row]!, [keys]),
    heldRow,
    follow: (rows: Rows) => {
      drawn.current = { rows, keys }
    },
  }
}

/** What was drawn last: each row is known by one of its items. */
interface Drawn {
  rows: Rows
  keys: readonly RowId[]
}

function rowsInView({ rows, keys }: Drawn): RowsInView | null {
  rows.getVirtualItems() // works out the range
  const { range } = rows
  return range && { ids: keys, from: range.startIndex, to: range.endIndex + 1, isAtStart: isAtStart(rows) }
}

/** The first item of each row. A row that stays in its place keeps its key, although another item may be its first now. */
function keysOf(ids: readonly RowId[], columns: number, held: number | undefined) {
  if (columns === 1) return ids
  const keys = Array.from({ length: Math.ceil(ids.length / columns) }, (_, row) => ids[row * columns]!)
  if (held !== undefined) keys[Math.floor(held / columns)] = ids[held]!
  return keys
}
