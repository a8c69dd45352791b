import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { Spinner } from '../Spinner'
import { failureKind, StatusView } from '../StatusView'
import type { PagedListController } from './PagedListController'

interface Props {
  list: PagedListController<any, any>
  empty?: ComponentChildren
  /** Stands in place of the first page while it is on its way. */
  waiting?: ComponentChildren
  endText?: string
  /** There are items that did not come by a page. */
  hasItems?: boolean
}

/** What follows the last item: more on its way, a way to try again, or the end. Without items it fills the list. */
export function ListFoot({
  list,
  empty = <StatusView kind="empty" />,
  waiting = <StatusView kind="loading" />,
  endText,
  hasItems = false,
}: Props) {
  const end = list.end.value
  if (list.loadedItems.value.length === 0 && !hasItems) {
    if (end.at === 'over') return <>{empty}</>
    if (end.at !== 'failed') return <>{waiting}</>
    return <StatusView kind={failureKind(end.answer)} text={end.answer.errorMessage} onTap={list.loadMore} />
  }
  if (end.at === 'over') return endText ? <p class="py-10 text-center text-12 text-white/60">{endText}</p> : null
  return (
    <div class="grid h-48 shrink-0 place-items-center">
      {end.at === 'failed' ? (
        <AppButton class="h-48 px-24 text-12 text-white/60" onTap={list.loadMore}>
          {tr('加载失败，点击重试')}
        </AppButton>
      ) : (
        <Spinner size={20} />
      )}
    </div>
  )
}
