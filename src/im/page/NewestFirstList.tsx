import type { VNode } from 'preact'
import { useCallback, useMemo } from 'preact/hooks'
import type { ImMessage } from '../../models/im'
import { PagedListSection } from '../../ui/list/PagedListView'
import type { MessagePageController } from './MessagePageController'

interface Props {
  page: MessagePageController
  draw: (message: ImMessage) => VNode | null
  rowHeight: number
  /** Stands in place of a list without messages. */
  empty: VNode
}

/** The messages of a page with the newest on top, for notices rather than chats. */
export function NewestFirstList({ page, draw, rowHeight, empty }: Props) {
  const messages = page.messages.value
  const items = useMemo(() => messages.toReversed(), [messages])
  const row = useCallback(draw, [page])
  return <PagedListSection list={page.older} items={items} row={row} rowHeight={rowHeight} empty={empty} />
}
