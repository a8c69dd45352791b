import type { VNode } from 'preact'
import { useCallback, useEffect, useMemo, useRef } from 'preact/hooks'
import { HISTORY_PAGE } from '../../models/im'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { MessageItem } from './MessageItem'
import type { MessagePageController } from './MessagePageController'
import { preloadSendMarks } from './SendMark'
import type { MessageRow } from './toRows'

interface Props {
  page: MessagePageController
  kinds: readonly MessageItemBuilder[]
  /** Stands above the oldest message, once all are loaded. */
  header?: () => VNode
  /** Stands in place of a list without messages. */
  empty?: VNode
}

const HEADER = 'header'
type Item = MessageRow | typeof HEADER

const idOf = (item: Item) => (item === HEADER ? HEADER : item.message.id)

/** The messages of a page. The list opens at its end, and loads older ones at its top. */
export function MessageList({ page, kinds, header, empty = <div /> }: Props) {
  useEffect(preloadSendMarks, [])
  const drawHeader = useRef(header)
  const row = useCallback(
    (item: Item) => (item === HEADER ? drawHeader.current!() : <MessageItem row={item} kinds={kinds} page={page} />),
    [kinds, page],
  )
  const rows = page.rows.value
  const { at: end } = page.older.end.value
  // The few messages that the device has stored are probably all: else the header would push them down a moment later.
  const isFirst = end === 'loading' && page.older.loadedItems.value.length === 0
  const isWhole = end === 'over' || (isFirst && rows.length > 0 && rows.length < HISTORY_PAGE)
  const items = useMemo<readonly Item[]>(() => (header && isWhole ? [HEADER, ...rows] : rows), [rows, isWhole])
  return (
    <GrowingListView
      class="min-h-0 flex-1"
      items={items}
      idOf={idOf}
      row={row}
      older={isWhole ? undefined : page.older}
      place={page.place}
      empty={empty}
    />
  )
}
