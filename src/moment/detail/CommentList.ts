import { computed } from '../../core/reactive'
import type { CommentModel, ReplyModel } from '../../models/moment'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { onBlocked } from '../../relation/changeBlocked'
import { PagedListController } from '../../ui/list/PagedListController'
import { showToast } from '../../ui/toast'
import { momentActions } from '../MomentActions'
import { fetchCommentReplies, fetchComments } from '../momentApi'
import { type CommentOrReply, idOfRow, isReply, rowsOf } from './commentRows'

/** Those that are not there yet, behind the others. */
const withMore = (replies: readonly ReplyModel[], more: readonly ReplyModel[]) => {
  const known = new Set(replies.map(({ id }) => id))
  return [...replies, ...more.filter(({ id }) => !known.has(id))]
}

/** The comments on a moment, newest or earliest first, with the answers to each. */
export class CommentList extends PagedListController<CommentModel> {
  readonly rows = computed(() => this.loadedItems.value.flatMap(rowsOf))

  /** `onRefused` is called when the server refuses them: the moment may have been deleted. */
  constructor(
    private momentId: number,
    readonly isNewestFirst: boolean,
    private onRefused: () => void,
  ) {
    super(
      (after) => this.fetch(after),
      ({ id }) => id,
    )
    this.keepUpToDate()
    // A blocked person's comments go, with their replies and the count of both: only the server knows them all.
    this.own(onBlocked(() => void this.renew()))
  }

  override rowIdsOf = (comments: readonly CommentModel[]) => comments.flatMap(rowsOf).map(idOfRow)

  private async fetch(after: string | null): Promise<ApiResponse<CursorPage<CommentModel>>> {
    const { momentId, isNewestFirst } = this
    const answer = await fetchComments({ momentId, after, isNewestFirst })
    if (this.isClosed) return answer.map(() => ({ items: [], next: null }))
    if (answer.status === 'error') this.onRefused()
    momentActions().takeComments(momentId, answer)
    const items = await Promise.all((answer.data?.comments ?? []).map(this.unfoldedAsBefore))
    return answer.map(({ lastId }) => ({ items, next: lastId || null }))
  }

  /** Only the newest answers come along with a comment: those that were unfolded are asked for, if they have changed. */
  private unfoldedAsBefore = async (comment: CommentModel): Promise<CommentModel> => {
    const before = this.loadedItems.peek().find(({ id }) => id === comment.id)
    if (!before || before.replies.length <= comment.replies.length) return comment
    const isUnchanged =
      before.repliesTotalCount === comment.repliesTotalCount && before.replies[0]?.id === comment.replies[0]?.id
    let thread = isUnchanged ? comment.with({ replies: before.replies }) : comment
    while (thread.replies.length < Math.min(before.replies.length, thread.repliesTotalCount) && !this.isClosed) {
      const { data } = await this.fetchMore(thread)
      if (!data) return before
      thread = data(thread)
    }
    return thread
  }

  /** Gives what adds the next answers to a thread. */
  private async fetchMore(thread: CommentModel) {
    const answer = await fetchCommentReplies(thread, String(thread.replies.at(-1)?.id ?? ''))
    if (!this.isClosed) momentActions().takeReplies(answer.map(({ items }) => items))
    return answer.map(({ items, next }) => (to: CommentModel) => {
      const replies = withMore(to.replies, items)
      // Some were deleted meanwhile: without this, a button for more would stay.
      return to.with({ replies, repliesTotalCount: next ? to.repliesTotalCount : replies.length })
    })
  }

  /** Shows more answers. */
  unfold = async (thread: CommentModel) => {
    const { data, errorMessage } = await this.fetchMore(thread)
    if (data) this.changeThread(thread, data)
    else if (!this.isClosed) showToast(errorMessage)
  }

  private changeThread({ id }: CommentModel, change: (thread: CommentModel) => CommentModel) {
    this.mapItems((thread) => (thread.id === id ? change(thread) : thread))
  }

  /** Shows a comment that the person has just written. In the other order it stands behind all others. */
  add(comment: CommentModel) {
    this.edit((comments, { after, next }) => {
      if (comments.some(({ id }) => id === comment.id)) return comments
      if (this.isNewestFirst) return after === null ? [comment, ...comments] : comments
      return next === null ? [...comments, comment] : comments
    })
  }

  addReply(thread: CommentModel, reply: ReplyModel) {
    this.changeThread(thread, (now) =>
      now.replies.some(({ id }) => id === reply.id)
        ? now
        : now.with({ replies: [reply, ...now.replies], repliesTotalCount: now.repliesTotalCount + 1 }),
    )
  }

  remove(written: CommentOrReply) {
    const { comment, thread } = written
    if (!isReply(written)) return this.removeWhere(({ id }) => id === comment.id)
    this.changeThread(thread, (now) => {
      const replies = now.replies.filter(({ id }) => id !== comment.id)
      return now.with({ replies, repliesTotalCount: now.repliesTotalCount - now.replies.length + replies.length })
    })
  }
}
