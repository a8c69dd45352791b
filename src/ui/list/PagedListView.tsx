import type { ComponentChildren } from 'preact'
import { useCallback, useEffect, useRef } from 'preact/hooks'
import { showToast } from '../toast'
import { AppRefreshView } from './AppRefreshView'
import { ListFoot } from './ListFoot'
import type { PagedListController } from './PagedListController'
import type { DrawItem } from './Row'
import { RowBox } from './RowBox'
import { type Rows, useVirtualRows } from './useVirtualRows'

interface Props<T> {
  list: PagedListController<T, any>
  /** Shown in place of `list.loadedItems`, for a page that keeps the items itself. */
  items?: readonly T[]
  /** Tells the items apart: a row keeps its state when others come or go. */
  idOf: (item: T) => string | number | bigint
  row: DrawItem<T>
  /** About how high a row is; it may be any height. */
  rowHeight?: number
  gap?: number
  columns?: number
  /** Stands in place of a list without items. */
  empty?: ComponentChildren
  /** Stands in place of the first page while it is on its way. */
  waiting?: ComponentChildren
  /** Stands under the last item. */
  endText?: string
  /** Padding around the items. */
  class?: string
  canRefresh?: boolean
}

/** A long list: it asks for its pages as one scrolls, draws what can be seen, and is pulled down to refresh. */
export function PagedListView<T>({ canRefresh = true, ...props }: Props<T>) {
  const refresh = async () => {
    const { isSuccess, errorMessage } = await props.list.reloadFirstPage()
    if (!isSuccess) showToast(errorMessage)
  }
  return (
    <AppRefreshView onRefresh={canRefresh ? refresh : null}>
      <PagedListSection {...props} />
    </AppRefreshView>
  )
}

/** The same list as a part of a page that scrolls as a whole. */
export function PagedListSection<T>({
  list,
  items = list.loadedItems.value,
  idOf,
  row,
  rowHeight = 72,
  gap = 0,
  columns = 1,
  class: look = '',
  empty,
  waiting,
  endText,
}: Omit<Props<T>, 'canRefresh'>) {
  const box = useRef<HTMLDivElement>(null)
  const drawn = useRef<{ rows: Rows; items: readonly T[] } | null>(null)
  // Once one has scrolled down, the row that one reads stays in place, whatever comes and goes above it.
  const keepsPlace = drawn.current?.items !== items && isBelowStart(drawn.current?.rows)
  const rows = useVirtualRows(box, {
    anchorTo: keepsPlace ? 'end' : 'start',
    count: Math.ceil(items.length / columns),
    getItemKey: useCallback((at) => idOf(items[at * columns]!), [items, columns]),
    rowHeight,
    gap,
  })
  drawn.current = { rows, items }
  const isNearEnd = (rows.getVirtualItems().at(-1)?.index ?? 0) * columns >= items.length - 3

  const end = list.end.value.at
  useEffect(() => {
    if (end === 'more' && isNearEnd) void list.loadMore()
  }, [list, items, end, isNearEnd])

  return (
    <div class={`flex flex-1 flex-col ${look}`}>
      <RowBox box={box} rows={rows} items={items} draw={row} columns={columns} gap={gap} />
      <ListFoot list={list} empty={empty} waiting={waiting} endText={endText} hasItems={items.length > 0} />
    </div>
  )
}

const isBelowStart = (rows?: Rows) => !!rows && (rows.scrollOffset ?? 0) > rows.options.scrollMargin
