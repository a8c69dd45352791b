/*
 * Turns taps on an interaction notice into requests, and remembers their results beside the
 * notices, which it never changes. isThanked and isLiked look at what is remembered first and fall
 * back on what the notice says. A thank is remembered only after it has succeeded, while a like is
 * shown at once and taken back if refused. Replies go through the comment input and then reload
 * the moment.
 */
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { ServiceAccount } from '../../models/im'
import { type MomentNotice, MomentNoticeTarget, momentNoticeTargetOf } from '../../models/momentNotice'
import { showCommentInput } from '../../moment/comments/showCommentInput'
import { momentActions } from '../../moment/MomentActions'
import { likeComment } from '../../moment/momentApi'
import { closeWhenDone } from '../../net/closeWhenDone'
import { whenRefused } from '../../net/whenDone'
import { failureText, runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { MessagePageController } from '../page/MessagePageController'
import { thankInteraction } from './noticeApi'

/** What was liked, and by whom. */
function likeOf(notice: MomentNotice): Parameters<typeof thankInteraction> {
  // Joined as a string this is also the key in thanked: type 1, item 7 and user 9 would give
  // "1,7,9", so thanking one person for one item leaves others untouched.
  const type = momentNoticeTargetOf(notice)
  const itemId = type === MomentNoticeTarget.moment ? notice.momentId : (notice.comment?.id ?? 0)
  return [type, itemId, notice.operator?.userId ?? 0]
}

/** Likes and comments that the person's moments have got, with what can be done in answer. */
export class InteractionNoticeController extends MessagePageController {
  /** Comments that the person has just liked or unliked: the notices themselves are updated later. */
  private readonly likes = reactive<ReadonlyMap<number, boolean>>(new Map())
  /** Whom the person has just thanked, and for what: the same. */
  private readonly thanked = reactive<ReadonlySet<string>>(new Set())
  /**
   * Comment ids whose like request is still under way. Nothing drawn depends on it, so it is a
   * plain set.
   */
  private readonly asking = new Set<number>()

  constructor(page: Layer) {
    super(page, ServiceAccount.interactions)
  }

  openMoment = ({ momentId }: MomentNotice) => navigateTo('/momentDetail', { arguments: momentId })

  thank = async (notice: MomentNotice) => {
    if (!(await runAction(this, () => thankInteraction(...likeOf(notice)), '发送失败'))) return
    // Assigns a new set instead of adding to the old one, so that the change is noticed.
    this.thanked.value = new Set(this.thanked.peek()).add(`${likeOf(notice)}`)
    showToast(tr('已感谢'))
  }

  isThanked = (notice: MomentNotice) =>
    this.thanked.value.has(`${likeOf(notice)}`) || (notice.operator?.isThank ?? false)

  /**
   * A remembered false must win, hence ?? and not ||: a notice that says liked, once unliked here,
   * gives false.
   */
  isLiked = ({ comment, operator }: MomentNotice) =>
    this.likes.value.get(comment?.id ?? 0) ?? operator?.isLiked ?? false

  toggleLike = async (notice: MomentNotice) => {
    const id = notice.comment?.id ?? 0
    // Drops a tap while the last one is unanswered, so that opposite requests for one comment
    // can't overlap.
    if (this.asking.has(id)) return
    const isLiked = !this.isLiked(notice)
    const show = (isOn: boolean) => (this.likes.value = new Map(this.likes.peek()).set(id, isOn))
    this.asking.add(id)
    show(isLiked)
    // Since isLiked is the flipped state, !isLiked is what was shown before the tap.
    const answer = await whenRefused(likeComment(id, isLiked), () => show(!isLiked))
    this.asking.delete(id)
    showToast(answer.isSuccess ? (isLiked ? tr('已点赞') : tr('已取消赞')) : failureText(answer, '点赞失败'))
  }

  reply = ({ momentId, comment }: MomentNotice) =>
    showCommentInput({
      onSubmit: async (text, sheet) => {
        const scene = { commentId: comment?.id ?? 0 }
        const answer = await runAction(this, () => closeWhenDone(sheet, momentActions().comment(momentId, scene, text)))
        // False tells the input that the text was not sent; neither the toast nor the refetch
        // follows.
        if (!answer) return false
        showToast(tr('已回复'))
        // Others may have commented since the moment was loaded.
        void momentActions().fetch({ kind: 'batch', momentIds: [momentId] })
        return true
      },
    })
}
