import { maybeShowRatingPrompt } from '../account/rating/ratingPrompts'
import { Controller } from '../core/Controller'
import { Listeners } from '../core/Listeners'
import { isPage, layers } from '../core/layers'
import { oncePerLogin } from '../core/oncePerLogin'
import { type DatedAnswer, type ServerValue, serverValue } from '../core/serverValue'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { showNotificationAlertIfDue } from '../im/notificationAlert'
import { type MomentCommentRes, MomentKind, type MomentModel, type ReplyModel } from '../models/moment'
import type { ApiResponse } from '../net/ApiResponse'
import { OptimisticToggles } from '../net/OptimisticToggle'
import { whenDone, whenRefused } from '../net/whenDone'
import { changeBlocked, onBlocked } from '../relation/changeBlocked'
import { followUser } from '../relation/relationApi'
import { showLoading } from '../ui/loading'
import { failureText } from '../ui/runAction'
import { showToast } from '../ui/toast'
import { orOfferVip } from '../wallet/orOffer'
import {
  type CommentScene,
  createComment,
  deleteComment,
  fetchMoments,
  likeComment,
  type MomentsQuery,
  postMomentDelete,
  postMomentLike,
} from './momentApi'

export const momentActions = oncePerLogin((session) => session.keep(new MomentActions()))

/**
 * What can change of a moment, once for all cards, pages and lists that show it, and what can be done with it.
 * It lives as long as the login.
 */
class MomentActions extends Controller {
  private readonly likes = this.own(
    new OptimisticToggles({
      send: async (momentId, isLiked) => {
        if (isLiked) void showNotificationAlertIfDue('userFollow')
        const answer = await postMomentLike(momentId, isLiked)
        void this.removeIfDeleted(momentId, answer)
        return answer
      },
      onAnswer: (answer) => {
        if (!answer.isSuccess) return showToast(failureText(answer, '点赞失败'))
        // Not over another question, or what the person has begun to write.
        if (layers.peek().slice(-1).every(isPage)) void maybeShowRatingPrompt('点赞动态')
      },
    }),
  )
  private readonly commentLikes = this.own(
    new OptimisticToggles({
      send: likeComment,
      onAnswer: (answer) => answer.isSuccess || showToast(answer.errorMessage),
    }),
  )
  private readonly commentCounts = new Map<number, ServerValue<number>>()
  private readonly listeners = new Listeners<Listener>()

  constructor() {
    super()
    this.own(onBlocked((userId) => this.tellGone((moment) => moment.userId === userId)))
  }

  /** Tells which moments leave the lists, and when the person has published one. */
  listen = (listener: Listener) => this.listeners.add(listener)

  private tellGone(isGone: IsGone) {
    this.listeners.tell(({ onGone }) => onGone?.(isGone))
  }

  tellDeleted(momentId: number) {
    this.tellGone(({ id }) => id === momentId)
  }

  /** Call with the answer to a like or a comment. If the moment turns out to be deleted, it goes from all lists. */
  async removeIfDeleted(momentId: number, { status }: ApiResponse<unknown>) {
    if (status !== 'error' || this.isClosed) return
    const { data } = await this.fetch({ kind: 'batch', momentIds: [momentId] })
    if (data?.items.length !== 0 || this.isClosed) return
    this.tellDeleted(momentId)
    showToast(tr('动态已经被删除'))
  }

  tellPublished() {
    this.listeners.tell(({ onPublished }) => onPublished?.())
  }

  /** Loads moments, without kinds that this version cannot show. */
  async fetch(query: MomentsQuery) {
    const answer = await fetchMoments(query)
    const { askedAt } = answer
    return answer.map(({ items, next }) => {
      for (const moment of items) {
        find('FollowStatusStore').take({ data: moment.user, askedAt })
        this.likes.take(moment.id, { data: likeIn(moment), askedAt })
        this.commentCounts.get(moment.id)?.take({ data: moment.commentCount, askedAt })
      }
      return { items: items.filter(({ type }) => Object.values<number>(MomentKind).includes(type)), next }
    })
  }

  likeOf = (moment: MomentModel) => this.likes.of(moment.id, likeIn(moment))

  likeOfComment = (comment: ReplyModel) => this.commentLikes.of(comment.id, likeInComment(comment))

  commentCountOf({ id, commentCount }: MomentModel): ServerValue<number> {
    const known = this.commentCounts.get(id)
    if (known) return known
    // Once nothing shows the count any more, it is read from the record again, unless more is known by now.
    const unwatched = () => {
      if (count.isUntouched) this.commentCounts.delete(id)
    }
    const count = serverValue(commentCount, { unwatched })
    this.commentCounts.set(id, count)
    return count
  }

  /** `scene` is the moment itself, or a comment on it. */
  async comment(momentId: number, scene: CommentScene, text: string) {
    const answer = await orOfferVip(createComment(scene, text), TOO_MANY_COMMENTS, '评论次数受限')
    if (answer.isSuccess) this.addToCommentCount(momentId, 1)
    await this.removeIfDeleted(momentId, answer)
    return answer
  }

  /** The `replies` below it go as well. */
  async deleteComment({ id, momentId }: ReplyModel, replies = 0) {
    const answer = await deleteComment(id)
    if (answer.isSuccess) this.addToCommentCount(momentId, -1 - replies)
    return answer
  }

  private addToCommentCount(momentId: number, change: number) {
    const count = this.commentCounts.get(momentId)
    count?.change(Math.max(0, count.peek() + change))
  }

  /** Call it with the comments that were asked for. */
  takeComments(momentId: number, { data, askedAt }: DatedAnswer<MomentCommentRes>) {
    if (!data) return
    this.commentCounts.get(momentId)?.take({ data: data.totalCount, askedAt })
    this.takeReplies({ data: data.comments.flatMap((one) => [one, ...one.replies]), askedAt })
  }

  takeReplies({ data, askedAt }: DatedAnswer<readonly ReplyModel[]>) {
    for (const reply of data ?? []) this.commentLikes.take(reply.id, { data: likeInComment(reply), askedAt })
  }

  /** Shows the follow at once. */
  async followAuthor({ userId }: MomentModel) {
    const follows = find('FollowStatusStore')
    const isLast = follows.setFollowing(userId, true)
    const undo = () => isLast() && follows.setFollowing(userId, false)
    const answer = await whenRefused(followUser(userId, true), undo)
    if (this.isClosed) return
    showToast(answer.isSuccess ? tr('关注成功') : failureText(answer, '关注失败'))
  }

  blockAuthor = ({ userId }: MomentModel) => changeBlocked(userId, true)

  delete = async ({ id }: MomentModel): Promise<boolean> => {
    const answer = await showLoading(() => whenDone(postMomentDelete(id), () => this.tellDeleted(id)))
    if (this.isClosed) return false
    showToast(answer.isSuccess ? tr('删除成功') : failureText(answer, '删除失败'))
    return answer.isSuccess
  }
}

/** Members have no such limit. */
const TOO_MANY_COMMENTS = 30_032

/** Tells which moments are gone. */
type IsGone = (moment: MomentModel) => boolean

interface Listener {
  onGone?: (isGone: IsGone) => void
  onPublished?: () => void
}

const likeIn = ({ isLiked, likeCount }: MomentModel) => ({ isOn: isLiked, count: likeCount })
const likeInComment = ({ isLike, likeCount }: ReplyModel) => ({ isOn: isLike, count: likeCount })
