import type { VNode } from 'preact'
import { useCallback, useEffect, useMemo, useRef } from 'preact/hooks'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { MessageItem } from './MessageItem'
import type { MessagePageController } from './MessagePageController'
import { prepareMarks } from './SendMark'
import type { MessageRow } from './toRows'

interface Props {
  page: MessagePageController
  kinds: readonly MessageItemBuilder[]
  /** Stands above the first message that there ever was. */
  first?: () => VNode
  /** Stands in place of a list without messages. */
  empty?: VNode
}

const FIRST = 'first'
type Item = MessageRow | typeof FIRST

const idOf = (item: Item) => (item === FIRST ? FIRST : item.message.id)

/** All messages of a page. It opens at its end, and grows at its top. */
export function MessageList({ page, kinds, first, empty = <div /> }: Props) {
  useEffect(prepareMarks, [])
  const drawFirst = useRef(first)
  const row = useCallback(
    (item: Item) => (item === FIRST ? drawFirst.current!() : <MessageItem row={item} kinds={kinds} page={page} />),
    [kinds, page],
  )
  const [rows, isWhole] = [page.rows.value, page.older.end.value.at === 'over']
  const items = useMemo<readonly Item[]>(() => (first && isWhole ? [FIRST, ...rows] : rows), [rows, isWhole])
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
