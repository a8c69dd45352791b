/*
 * Keeps the state of one moment's page and carries out what its reader does there. The record
 * comes with the page or is loaded by number, and each answer to a load ends as a new record, a
 * failure or the departure from the page. The comment list is a separate object that can call for
 * such a load itself, and is exchanged as a whole when the order changes. News that a moment is
 * gone also arrives through the shared actions. Fields are set from top to bottom, so the number
 * must stand before the list that is opened with it.
 */
import { reportRoute } from '../../account/feedback/reportRoute'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { routeUserId as routeId } from '../../core/routeIdArgument'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { currentVisibility, openSeenWhile, upToDate } from '../../core/upToDate'
import { HIDDEN_COMMENT, MomentModel } from '../../models/moment'
import type { ApiResponse } from '../../net/ApiResponse'
import { closeWhenDone } from '../../net/closeWhenDone'
import { copyText } from '../../ui/copyText'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showMoreOptionsSheet } from '../../ui/layers/showMoreOptionsSheet'
import { showLoading } from '../../ui/loading'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { showMomentOptions } from '../card/showMomentOptions'
import { showCommentInput } from '../comments/showCommentInput'
import { momentActions } from '../MomentActions'
import type { CommentScene } from '../momentApi'
import { CommentList } from './CommentList'
import { type CommentOrReply, isReply } from './commentRows'

/** One moment with its comments. A card hands its record over; a notice or a link tells the number. */
export class MomentDetailController extends Controller {
  private readonly me = find('UserStore').userId
  private readonly actions = momentActions()
  private readonly known = this.page.arguments instanceof MomentModel ? this.page.arguments : null
  /**
   * Null if the page brings neither a record nor a usable number. Then there is no comment list,
   * and `load` sends no request.
   */
  private readonly momentId = this.known?.id ?? routeId(this.page)

  readonly moment = reactive(this.known)
  readonly commentCount = computed(() => {
    const { value: moment } = this.moment
    return moment && this.actions.commentCountOf(moment).value
  })
  /** Why the moment could not be loaded. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)
  private readonly isSeen = currentVisibility()
  /**
   * `load` is looked up only when the list calls it: the field is assigned further down, after the
   * first list has been opened.
   */
  private readonly openComments = (momentId: number, isNewestFirst: boolean) =>
    this.own(openSeenWhile(this.isSeen, () => new CommentList(momentId, isNewestFirst, () => this.load())))
  private readonly commentList = reactive(this.momentId === null ? null : this.openComments(this.momentId, true))
  private isGone = false
  /**
   * Without a moment, user 0 is looked up. Whoever has no entry counts as offline.
   */
  readonly isOnline = computed(() => find('ImManager').userStatuses.value.get(this.moment.value?.userId ?? 0) ?? false)

  constructor(readonly page: Layer) {
    super()
    this.own(
      this.actions.listen({
        onGone: (isGone) => {
          const moment = this.moment.peek()
          if (moment && isGone(moment)) this.leave()
        },
      }),
    )
    page.onAskedAgain = () => void this.refresh()
    // Without a record the author isn't known yet, and `show` asks for the status once the moment
    // has come.
    if (this.known) this.watchOnlineStatus(this.known)
    // The record of the card is as new as an answer: it is not asked for again at once.
    if (this.known) this.load.note(Promise.resolve())
    else void this.load()
  }

  readonly load = this.own(
    upToDate(
      async () => {
        if (this.momentId === null) return null
        // Takes the error view away as soon as another attempt starts.
        this.failure.value = null
        // Asks for a batch of one, so that `show` can tell a deleted moment, a success without
        // items, from a request that failed.
        return this.actions.fetch({ kind: 'batch', momentIds: [this.momentId] })
      },
      { show: (answer) => answer && this.show(answer) },
    ),
  )

  /** The moment is gone. Whoever has written to it keeps their words until they close them. */
  private leave() {
    // Set even if the page stays open, because `ask` reads it after the input has closed and then
    // closes the page.
    this.isGone = true
    if (!this.page.isInUse) this.page.close()
  }

  private show(answer: Awaited<ReturnType<typeof this.actions.fetch>>) {
    const moment = answer.data?.items[0]
    if (moment) {
      this.moment.value = moment
      this.watchOnlineStatus(moment)
    } else if (!answer.isSuccess) {
      // A failure matters to the page only while it has nothing to show. A record that is already
      // there stays, and no error is set.
      if (!this.moment.peek()) this.failure.value = answer
    } else {
      // The number can't be null here: without one `load` answers null, and that never reaches
      // `show`.
      this.actions.tellDeleted(this.momentId!)
      this.leave()
      showToast(tr('动态已经被删除'))
    }
  }

  /** Asks whether the author is online, and goes on hearing of it. */
  private watchOnlineStatus = ({ userId }: MomentModel) => void find('ImManager').getUserStatus([userId])

  /** Null: there is no moment. */
  get comments() {
    return this.commentList.value
  }

  refresh = async () => {
    const answer = await this.comments?.reloadFirstPage()
    // Compared with false, because without a comment list the answer is undefined and there is
    // nothing to tell.
    if (answer?.isSuccess === false) showToast(answer.errorMessage)
  }

  toggleCommentOrder = () =>
    showLoading(async () => {
      const before = this.comments!
      // The other order gets a list of its own, which takes the place of the shown one only when
      // its first page has arrived. A failure thus leaves the old list and its cursor untouched.
      const other = this.openComments(this.momentId!, !before.isNewestFirst)
      const { isSuccess, errorMessage } = await other.reloadFirstPage()
      // The page may have been closed during the wait, and then nothing is exchanged or told.
      if (this.isClosed) return
      if (isSuccess) this.commentList.value = other
      else showToast(errorMessage)
      // One of the two lists is always left over: the old one after a success, the new one after a
      // failure.
      const unused = isSuccess ? before : other
      unused.dispose()
    }, this)

  /** Null until the moment has loaded. */
  readonly openMore = computed(() => {
    const { value: moment } = this.moment
    return moment && (() => showMomentOptions(moment))
  })

  writeComment = () =>
    this.ask({
      onSubmit: async (text, sheet) => {
        const comment = await this.send({ momentId: this.momentId! }, text, sheet)
        if (comment) this.comments!.add(comment)
        // False keeps the words in the sheet after a failed send. If the page has closed, there is
        // nothing left to keep them for.
        return comment !== null || this.page.isClosed
      },
    })

  reply = ({ comment, thread }: CommentOrReply) =>
    this.ask({
      replyTo: comment.sender?.nickname ?? '',
      onSubmit: async (text, sheet) => {
        // The answered comment may itself be a reply. It is named to the server, while the new
        // reply is shown under `thread`.
        const reply = await this.send({ commentId: comment.id }, text, sheet)
        if (reply) this.comments!.addReply(thread, reply)
        else await this.comments!.renew() // what it answers may have been deleted
        return reply !== null || this.page.isClosed
      },
    })

  private async ask(input: Parameters<typeof showCommentInput>[0]) {
    await showCommentInput(input)
    if (this.isGone) this.page.close()
  }

  private async send(scene: CommentScene, text: string, sheet: Layer) {
    const send = () => this.actions.comment(this.momentId!, scene, text)
    const answer = await runAction(this, () => closeWhenDone(sheet, send()))
    // Null tells the callers that nothing was sent, so they add nothing to the list.
    if (!answer) return null
    showToast(tr('提交成功'))
    return answer.data
  }

  /** Null: there is nothing to be done with it. */
  optionsOf(written: CommentOrReply) {
    const { comment, thread } = written
    if (comment.status === HIDDEN_COMMENT) return null
    const isOwn = comment.sender?.userId === this.me
    // Three may delete: the writer, the owner of the moment and, for a reply, the writer of the
    // comment above it. Somebody's comment can't be deleted by another commenter.
    const mayDelete =
      isOwn || this.moment.peek()?.userId === this.me || (isReply(written) && thread.sender?.userId === this.me)
    return () =>
      showMoreOptionsSheet({
        onCopy: () => copyText(comment.content),
        onReport: isOwn ? undefined : () => navigateTo(reportRoute('comment', comment.id)),
        onDelete: mayDelete ? async () => void (await this.remove(written)) : undefined,
      })
  }

  private remove = async (written: CommentOrReply) => {
    const isSure = await showConfirmDialog('confirm_delete_comment', {
      title: isReply(written) ? tr('确定要删除这条回复吗？') : tr('删除评论后，评论下所有的回复都会被删除。'),
      confirmText: tr('删除'),
      confirmColor: 'var(--color-danger)',
    })
    // Deleting a comment takes its replies along, so the action is told how many: 4 for a comment
    // with four replies, 0 for a reply.
    const replies = isReply(written) ? 0 : written.thread.repliesTotalCount
    const { comment } = written
    // The row goes only after the server has agreed. A refusal in the dialog or a failed request
    // leaves the list as it is.
    if (!isSure || !(await runAction(this, () => this.actions.deleteComment(comment, replies), '删除失败'))) return
    this.comments!.remove(written)
  }
}
