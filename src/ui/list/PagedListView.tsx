import type { ComponentChildren } from 'preact'
import { useEffect, useMemo, useRef } from 'preact/hooks'
import { showToast } from '../toast'
import { AppRefreshView } from './AppRefreshView'
import type { RowId } from './findPlace'
import { ListFoot } from './ListFoot'
import type { PagedListController } from './PagedListController'
import type { DrawItem } from './Row'
import { RowBox } from './RowBox'
import { useKeptPlace } from './useKeptPlace'
import { isAtStart, useVirtualRows } from './useVirtualRows'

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

interface Props<T, R = T> {
  list: PagedListController<T, any>
  /** Shown in place of `list.loadedItems`, for a page that keeps the items itself, or draws several rows for one. */
  items?: readonly R[]
  /** For items that are not the list's own. */
  idOf?: (item: R) => RowId
  row: DrawItem<R>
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

/** Such a list as a part of a page that scrolls as a whole. */
export function PagedListSection<T, R = T>({
  list,
  items = list.loadedItems.value as readonly unknown[] as readonly R[],
  idOf = list.idOf as (item: unknown) => RowId,
  row,
  rowHeight = 72,
  gap = 0,
  columns = 1,
  class: look = '',
  empty,
  waiting,
  endText,
}: Omit<Props<T, R>, 'canRefresh'>) {
  const box = useRef<HTMLDivElement>(null)
  const ids = useMemo(() => items.map(idOf), [list, items])
  const { follow, ...place } = useKeptPlace(list, ids, columns)
  const rows = useVirtualRows(box, { ...place, rowHeight, gap })
  follow(rows)
  const isNearEnd = (rows.getVirtualItems().at(-1)?.index ?? 0) * columns >= items.length - 3

  const end = list.end.value.at
  useEffect(() => {
    if (end === 'more' && isNearEnd) void list.loadMore()
  }, [list, items, end, isNearEnd])

  useEffect(() => void list.renewSeen(), [list, items, rows.getVirtualItems()[0]?.index, isAtStart(rows)])

  return (
    <div class={`flex flex-1 flex-col ${look}`}>
      <RowBox box={box} rows={rows} items={items} draw={row} columns={columns} gap={gap} />
      <ListFoot list={list} empty={empty} waiting={waiting} endText={endText} hasItems={items.length > 0} />
    </div>
  )
}
