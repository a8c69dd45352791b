import { useCallback } from 'preact/hooks'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { MessageItem } from './MessageItem'
import type { MessagePageController } from './MessagePageController'
import type { MessageRow } from './toRows'

interface Props {
  page: MessagePageController
  kinds: readonly MessageItemBuilder[]
}

const idOf = ({ message }: MessageRow) => message.id

/** All messages of a page. It opens at its end, and grows at its top. */
export function MessageList({ page, kinds }: Props) {
  const row = useCallback((one: MessageRow) => <MessageItem row={one} kinds={kinds} page={page} />, [kinds, page])
  return (
    <GrowingListView
      class="min-h-0 flex-1"
      items={page.rows.value}
      idOf={idOf}
      row={row}
      older={page.older}
      place={page.place}
      empty={<div />}
    />
  )
}
