import './list.css'
import {
  defaultRangeExtractor,
  observeElementOffset,
  observeElementRect,
  type VirtualItem,
} from '@tanstack/virtual-core'
import type { ComponentChildren } from 'preact'
import { useCallback, useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { AppImage } from '../picture/AppImage'
import { ListFoot } from './ListFoot'
import { distanceFromEnd, ListPlace, NEAR_END } from './ListPlace'
import type { PagedListController } from './PagedListController'
import { RowBox } from './RowBox'
import { useNewestAnnounced } from './useNewestAnnounced'
import { oneByOne, type Rows, useVirtualRows } from './useVirtualRows'

/**
 * A list that opens at its end, such as a chat. The row that one reads stays in place as items come in above and below;
 * at its end, the list scrolls on to new ones.
 */
export function GrowingListView<T>({ class: look = '', ...props }: Props<T>) {
  const { items, older, empty } = props
  return (
    <div class={`growing-list scroll-area ${look}`}>
      {items.length > 0 ? <GrowingRows {...props} /> : older ? <ListFoot list={older} empty={empty} /> : empty}
    </div>
  )
}

interface Props<T> {
  /** The oldest first. */
  items: readonly T[]
  /** Tells the items apart: a row keeps its state and its place when others come or go. */
  idOf: (item: T) => string | number | bigint
  /** Pass the same function each time: another one draws all rows again. */
  row: (item: T) => ComponentChildren
  /** Brings older items, as one comes near the first; `items` grow by what it has loaded. */
  older?: PagedListController<any, any>
  /** Tells the page around it how far the list is scrolled. */
  place?: ListPlace
  /** About how high a row is; it may be any height. */
  rowHeight?: number
  gap?: number
  /** For a list that grows faster than one can read: new rows that are out of sight already are not drawn. */
  isLively?: boolean
  /** Stands in place of a list without items. */
  empty?: ComponentChildren
  class?: string
}

/** The height of `ListFoot`, which stands above the rows here while older items load or have failed to. */
const HEAD = 48

function GrowingRows<T>({ items, idOf, row, older, place: known, rowHeight = 64, gap = 0, isLively }: Props<T>) {
  const box = useRef<HTMLDivElement>(null)
  const end = older?.end.value.at ?? 'over'
  const place = useMemo(() => known ?? new ListPlace(), [known])
  // Read only once: it forces a layout of the page.
  const screen = useMemo(() => ({ width: innerWidth, height: innerHeight }), [])
  const rows = useVirtualRows(box, {
    count: items.length,
    getItemKey: useCallback((at) => idOf(items[at]!), [items]),
    rowHeight,
    gap,
    paddingStart: end === 'over' ? 0 : HEAD,
    rangeExtractor: isLively && isAtVeryEnd(place) ? defaultRangeExtractor : oneByOne,
    overscan: 0,
    observeElementOffset, // nothing stands above the list that could grow
    anchorTo: 'end',
    followOnAppend: true,
    scrollEndThreshold: NEAR_END,
    initialRect: screen,
    initialOffset: (unseen) => unseen.getTotalSize() - screen.height,
    observeElementRect: useMemo(() => keepingBottom(place), [place]),
    beforeRange: (all) => {
      // A list at its end shows the last rows next: those in between need not be drawn.
      if (all.scrollRect && isAtVeryEnd(place)) all.scrollOffset = endOf(all)
    },
  })
  // Also while one scrolls back: a row above becomes lower when its time heading moves to older rows.
  rows.shouldAdjustScrollPositionOnItemSizeChange = beginsAbove
  useLayoutEffect(() => {
    // The rows have just been measured, and nothing is painted yet: the list opens exactly at its end.
    box.current!.style.height = `${rows.getTotalSize()}px`
    rows.scrollToEnd()
  }, [rows])
  useLayoutEffect(() => place.follow(rows), [rows, place])
  useStayAtEnd(rows, place)
  useNewestAnnounced(box, items.length - 1, idOf(items.at(-1)!))

  const isNearStart = rows.getVirtualItems()[0]?.index === 0
  useEffect(() => {
    if (end === 'more' && isNearStart) void older!.loadMore()
  }, [older, items, end, isNearStart])

  return (
    <>
      <RowBox box={box} rows={rows} items={items} draw={row} gap={gap}>
        {older && end !== 'over' && isNearStart && <ListFoot list={older} hasItems />}
      </RowBox>
      <NewBelow place={place} last={idOf(items.at(-1)!)} />
    </>
  )
}

/** The button "new messages", for who has scrolled back: it scrolls to the end. */
function NewBelow({ place, last }: { place: ListPlace; last: unknown }) {
  const seen = useRef(last)
  if (place.isAtEnd.value) seen.current = last
  if (seen.current === last) return null
  return (
    <div class="sticky bottom-12 z-1 flex h-0 shrink-0 items-end justify-center">
      <AppButton
        class="h-32 gap-4 rounded-16 bg-white px-12 text-12 font-medium text-page [--touch:44px]"
        onTap={place.scrollToEnd}
      >
        {tr('新消息')}
        <AppImage class="rotate-90" source="assets/icons/nav_push.png" width={12} height={12} color="#10101a" />
      </AppButton>
    </div>
  )
}

const beginsAbove = ({ start }: VirtualItem, _: number, rows: Rows) => start < (rows.scrollOffset ?? 0)

const endOf = (rows: Rows) => Math.max(0, rows.getTotalSize() - rows.scrollRect!.height)
const isAtVeryEnd = ({ fromEnd }: ListPlace) => fromEnd <= 2

/** A list at its very end stays there, whatever changes its height: rows above, the last one, or the page around it. */
function useStayAtEnd(rows: Rows, place: ListPlace) {
  const total = rows.getTotalSize()
  useLayoutEffect(() => {
    if (isAtVeryEnd(place)) rows.scrollToEnd()
    else place.fromEnd = distanceFromEnd(rows)
  }, [rows, place, total])
}

/** When the keyboard comes or goes, what stands at the bottom moves with it. */
const keepingBottom =
  (place: ListPlace): typeof observeElementRect<HTMLElement> =>
  (rows, tell) => {
    let known = 0
    return observeElementRect(rows, (rect) => {
      const isChanged = known > 0 && known !== rect.height
      known = rect.height
      if (isChanged) {
        if (isAtVeryEnd(place)) rows.scrollToEnd()
        else rows.scrollToOffset(rows.getTotalSize() - rect.height - place.fromEnd)
        // The scroll event comes a frame later: until then the rows at one end would be missing.
        rows.scrollOffset = rows.scrollElement!.scrollTop
      }
      tell(rect)
    })
  }
