/*
 * Holds the loaded replies of one comment with their total, and appends older pages by means of a
 * cursor. A newly written reply goes in front without moving the cursor. The total is what
 * isUnchanged compares with another record of the comment.
 */
import { reactive } from '../../core/reactive'
import type { CommentModel, ReplyModel } from '../../models/moment'
import { showToast } from '../../ui/toast'
import { fetchCommentReplies } from '../momentApi'

/** A comment, and the replies below it as far as they are loaded. */
export class CommentThread {
  /** Newest first. */
  readonly replies = reactive(this.comment.replies)
  readonly repliesCount = reactive(this.comment.repliesTotalCount)
  readonly isLoading = reactive(false)
  private next = String(this.comment.replies.at(-1)?.id ?? '')

  constructor(readonly comment: CommentModel) {}

  isUnchanged = ({ id, status, repliesTotalCount }: CommentModel) =>
    id === this.comment.id && status === this.comment.status && repliesTotalCount === this.repliesCount.peek()

  loadMore = async () => {
    this.isLoading.value = true
    const { data, isSuccess, errorMessage } = await fetchCommentReplies(this.comment, this.next)
    this.isLoading.value = false
    if (!isSuccess) return showToast(errorMessage)
    // A reply from add may come again in a later page, so ids already shown are dropped: with 7
    // and 6 shown, a page of 6 and 5 adds only 5.
    const known = new Set(this.replies.peek().map(({ id }) => id))
    const more = data?.items.filter(({ id }) => !known.has(id)) ?? []
    this.replies.value = [...this.replies.peek(), ...more]
    // Some were deleted meanwhile: without this, a button for more would stay.
    if (data?.next) this.next = data.next
    else this.repliesCount.value = this.replies.peek().length
  }

  add(reply: ReplyModel) {
    this.replies.value = [reply, ...this.replies.peek()]
    this.repliesCount.value++
  }

  remove(reply: ReplyModel) {
    // Goes by object identity, so pass the very object held in replies.
    this.replies.value = this.replies.peek().filter((other) => other !== reply)
    this.repliesCount.value = Math.max(0, this.repliesCount.peek() - 1)
  }
}
