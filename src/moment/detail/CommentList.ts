import { effect, reactive } from '../../core/reactive'
import type { CommentModel } from '../../models/moment'
import type { ApiResponse } from '../../net/ApiResponse'
import type { Page } from '../../net/fetchCursorPage'
import { onBlocked } from '../../relation/changeBlocked'
import { PagedListController } from '../../ui/list/PagedListController'
import { momentActions } from '../MomentActions'
import { fetchComments } from '../momentApi'
import { CommentThread } from './CommentThread'

/** The comments on a moment, newest or earliest first. */
export class CommentList extends PagedListController<CommentThread> {
  /** The order of what is loaded. */
  readonly isNewestFirst = reactive(true)
  /** The order that is asked for. */
  private wantsNewestFirst = true
  /** Comments that the person has just written: a request that was under way does not bring them. */
  private readonly written = reactive<readonly CommentThread[]>([])

  /** `onRefused` is called when the server refuses them: the moment may have been deleted. */
  constructor(
    private momentId: number,
    private onRefused: () => void,
  ) {
    super(
      (after) => this.fetch(after),
      ({ comment }) => comment.id,
    )
    this.keepUpToDate()
    this.own(effect(this.insertWritten))
    // A blocked person's comments go, with their replies and the count of both: only the server knows them all.
    this.own(onBlocked(() => void this.reloadFirstPage()))
  }

  private async fetch(after: string | null): Promise<ApiResponse<Page<CommentThread>>> {
    const isNewestFirst = after === null ? this.wantsNewestFirst : this.isNewestFirst.peek()
    const written = this.written.peek()
    const answer = await fetchComments({ momentId: this.momentId, after, isNewestFirst })
    if (this.isClosed) return answer.map(() => ({ items: [], next: null }))
    if (answer.status === 'error') this.onRefused()
    momentActions().takeComments(this.momentId, answer)
    if (after === null && answer.isSuccess) {
      this.isNewestFirst.value = isNewestFirst
      // The newest page holds what was written before it was asked for, unless somebody has deleted it.
      if (isNewestFirst) this.written.value = this.written.peek().filter((thread) => !written.includes(thread))
    }
    return answer.map(({ comments, lastId }) => ({
      items: comments.map(this.threadOf),
      next: lastId || null,
    }))
  }

  /** One that has not changed stays as it is, with the replies that were unfolded below it. */
  private threadOf = (comment: CommentModel) =>
    this.loadedItems.peek().find((thread) => thread.isUnchanged(comment)) ?? new CommentThread(comment)

  /** Loads the comments in the other order. If that fails, the old order stays. */
  toggleOrder = async () => {
    this.wantsNewestFirst = !this.isNewestFirst.peek()
    const answer = await this.reloadFirstPage()
    this.wantsNewestFirst = this.isNewestFirst.peek()
    return answer
  }

  add(comment: CommentModel) {
    this.written.value = [...this.written.peek(), new CommentThread(comment)]
  }

  /** Drops what others have deleted, and stays where it was scrolled to. */
  checkAgain = () => this.renew()

  remove(thread: CommentThread) {
    const isGone = ({ comment }: CommentThread) => comment.id === thread.comment.id
    this.written.value = this.written.peek().filter((other) => !isGone(other))
    this.removeWhere(isGone)
  }

  /** Puts the comments that were just written into the list, each once, and as soon as their place is known. */
  private insertWritten = () => {
    const loaded = this.loadedItems.value
    const isWhole = this.end.value.at === 'over'
    const written = this.written.value
    if (written.length === 0) return
    const known = new Set<number>()
    const items = loaded.filter(({ comment }) => known.size !== known.add(comment.id).size)
    const isOnTop = this.isNewestFirst.peek()
    const missing = isOnTop || isWhole ? written.filter(({ comment }) => !known.has(comment.id)) : []
    if (items.length === loaded.length && missing.length === 0) return
    this.loadedItems.value = isOnTop ? [...missing.toReversed(), ...items] : [...items, ...missing]
  }
}
