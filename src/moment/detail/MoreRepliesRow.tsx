/*
 * Offers the rest of a thread as a button, and shows a spinner in its place until the passed
 * handler has finished.
 */
import { useState } from 'preact/hooks'
import { tr, trCount } from '../../core/translations'
import type { CommentModel } from '../../models/moment'
import { AppButton } from '../../ui/AppButton'
import { Spinner } from '../../ui/Spinner'

/** So many replies come along with a comment. */
const FIRST_REPLIES = 3

interface Props {
  thread: CommentModel
  onTap: () => Promise<void>
}

/** Unfolds more replies below those that are shown. */
export function MoreRepliesRow({ thread: { replies, repliesTotalCount }, onTap }: Props) {
  const [isLoading, setLoading] = useState(false)
  const unfold = async () => {
    // Taking the button away also keeps a second tap from asking twice.
    setLoading(true)
    await onTap()
    setLoading(false)
  }
  // With 3 of 8 replies shown the label names the total, 8, and not the 5 that are left.
  return (
    <div class="flex h-28 items-center gap-8 pl-56 text-12 text-muted">
      <span class="h-px w-24 bg-white/20" />
      {isLoading ? (
        <Spinner size={14} />
      ) : (
        <AppButton class="h-28" onTap={unfold}>
          {replies.length === FIRST_REPLIES ? trCount('展开#条回复', repliesTotalCount) : tr('展开更多回复')}
        </AppButton>
      )}
    </div>
  )
}
