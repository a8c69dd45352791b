/*
 * Draws one thread on the page of a moment: the comment, the replies loaded so far and, while
 * there are more, a button for them. The thread holds the replies, their total and the loading
 * state, and its `loadMore` is what the button calls. Rows for the comment and for its replies get
 * the same thread along with their own text.
 */
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Spinner } from '../../ui/Spinner'
import { CommentRow } from './CommentRow'
import type { CommentThread } from './CommentThread'
import type { MomentDetailController } from './MomentDetailController'

/** So many replies come along with a comment. */
const FIRST_REPLIES = 3

/** A comment and the replies below it. */
export const CommentBlock = ({ detail, thread }: { detail: MomentDetailController; thread: CommentThread }) => (
  <div class="flex flex-col gap-16 pr-12 pl-20">
    <CommentRow detail={detail} written={{ comment: thread.comment, thread }} />
    <Replies detail={detail} thread={thread} />
  </div>
)

function Replies({ detail, thread }: { detail: MomentDetailController; thread: CommentThread }) {
  const replies = thread.replies.value
  // The total, not the number loaded. With 3 of 12 loaded, the button names all 12; with 8 of 12
  // it offers more without a number; with 12 it is gone. While loading, a spinner takes its place.
  const count = thread.repliesCount.value
  return (
    <>
      {replies.map((comment) => (
        <div key={comment.id} class="pl-36">
          <CommentRow detail={detail} written={{ comment, thread }} />
        </div>
      ))}
      {count > replies.length && (
        <div class="flex h-28 items-center gap-8 pl-36 text-12 text-muted">
          <span class="h-px w-24 bg-white/20" />
          {thread.isLoading.value ? (
            <Spinner size={14} />
          ) : (
            <AppButton class="h-28" onTap={thread.loadMore}>
              {replies.length === FIRST_REPLIES ? tr('展开%条回复').replace('%', String(count)) : tr('展开更多回复')}
            </AppButton>
          )}
        </div>
      )}
    </>
  )
}
