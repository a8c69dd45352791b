import type { VNode } from 'preact'
import { useCallback, useEffect, useMemo, useRef } from 'preact/hooks'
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
  const [rows, isWhole] = [page.rows.value, page.older.end.value.at === 'over']
  const items = useMemo<readonly Item[]>(() => (header && isWhole ? [HEADER, ...rows] : rows), [rows, isWhole])
  return (
    <GrowingListView
      class="min-h-0 flex-1"
      items={items}
      idOf={idOf}
      row={row}
      older={page.older}
      place={page.place}
      empty={empty}
    />
  )
}
