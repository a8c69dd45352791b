import { useCallback, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { findPlace, NOTHING_SEEN, type RowId, type RowsInView } from './findPlace'
import type { PagedListController } from './PagedListController'
import { isAtStart, type Rows } from './useVirtualRows'

/**
 * Once one has scrolled down a list, what one reads stays in its place, whatever comes and goes around it. Gives what
 * `useVirtualRows` needs for that; call `follow` with what that gives.
 */
export function useKeptPlace(list: PagedListController<any, any>, ids: readonly RowId[], columns: number) {
  const drawn = useRef<Drawn | null>(null)
  const { keys, heldRow, isLost } = useMemo(() => {
    const before = rowsInView(drawn.current)
    if (before.isAtStart) return { keys: keysOf(ids, columns, undefined), isLost: false }
    const place = findPlace(before, ids)
    return { keys: keysOf(ids, columns, place?.now), heldRow: place?.before, isLost: !place }
  }, [ids, columns])

  useLayoutEffect(() => {
    list.rowsInView = () => rowsInView(drawn.current)
    return () => {
      list.rowsInView = () => NOTHING_SEEN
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

function rowsInView(drawn: Drawn | null): RowsInView {
  drawn?.rows.getVirtualItems() // works out the range
  if (!drawn?.rows.range) return NOTHING_SEEN
  const { startIndex, endIndex } = drawn.rows.range
  return { ids: drawn.keys, from: startIndex, to: endIndex + 1, isAtStart: isAtStart(drawn.rows) }
}

/** The first item of each row. A row that stays in its place keeps its key, although another item may be its first now. */
function keysOf(ids: readonly RowId[], columns: number, held: number | undefined) {
  if (columns === 1) return ids
  const keys = Array.from({ length: Math.ceil(ids.length / columns) }, (_, row) => ids[row * columns]!)
  if (held !== undefined) keys[Math.floor(held / columns)] = ids[held]!
  return keys
}
