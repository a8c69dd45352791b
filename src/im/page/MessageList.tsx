import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Spinner } from '../../ui/Spinner'
import { failureKind, StatusView } from '../../ui/StatusView'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { MessageItem } from './MessageItem'
import type { MessagePageController } from './MessagePageController'

const NEAR_START = 200

/** All messages of a page. It opens at its end, and grows at its top. */
export function MessageList({ page, kinds }: { page: MessagePageController; kinds: readonly MessageItemBuilder[] }) {
  const { older } = page
  const { at } = older.end.value
  if (page.rows.value.length === 0) {
    if (at === 'over') return <div class="flex-1" />
    if (at === 'failed') return <StatusView kind={failureKind()} onTap={older.loadMore} />
    return <StatusView kind="loading" />
  }
  return (
    <div
      class="scroll-area flex min-h-0 flex-1 flex-col-reverse"
      onScroll={({ currentTarget: area }) => {
        // Counted from the end, which is where it begins.
        const left = area.scrollHeight - area.clientHeight + area.scrollTop
        if (left < NEAR_START && older.end.peek().at === 'more') void older.loadMore()
      }}
    >
      <div>
        {at !== 'over' && (
          <div class="grid h-48 place-items-center">
            {at === 'failed' ? (
              <AppButton class="h-48 px-24 text-12 text-white/60" onTap={older.loadMore}>
                {tr('加载失败，点击重试')}
              </AppButton>
            ) : (
              <Spinner size={20} isLate />
            )}
          </div>
        )}
        {page.rows.value.map((row) => (
          <MessageItem key={row.message.id} row={row} kinds={kinds} page={page} />
        ))}
      </div>
    </div>
  )
}
