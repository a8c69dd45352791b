import { ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import {
  MomentNotice,
  MomentNoticeAction,
  MomentNoticeTarget,
  NoticeComment,
  NoticeMoment,
  NoticeOperator,
  NoticeTarget,
} from '../../src/models/momentNotice'
import { removeMessages } from '../messages/chatHistory'
import { changeSaid, sayFrom } from '../messages/say'
import { addExperience } from '../people/addExperience'
import { userInfoFor } from '../people/followAndBlock'
import { isResident } from '../residents/residents'
import type { Table } from '../store/Table'
import { daysAgo } from '../time'
import type { World } from '../World'
import { type Comment, isComment, type Moment, type Written } from './records'

/** The notices of likes and comments that people get. They are changed or removed when what they tell of changes. */
export class MomentNotices {
  constructor(private world: World) {}

  tellOfLike(liked: Written, by: number, at: number) {
    const comment = isComment(liked) ? liked : null
    this.tell(liked, { by, at, about: liked.id, action: MomentNoticeAction.like, comment })
  }

  tellOfComment(answered: Written, comment: Readonly<Comment>) {
    const action = isComment(answered) ? MomentNoticeAction.reply : MomentNoticeAction.comment
    this.tell(answered, { ...comment, about: comment.id, action, comment })
  }

  private tell(
    on: Written,
    how: { by: number; at: number; about: number; action: number; comment: Readonly<Comment> | null },
  ) {
    const { people, moments, momentNotices } = this.world
    const { id: momentId, text, pictures } = moments.get(isComment(on) ? on.momentId : on.id)!
    const key = [momentId, how.about, how.by] as const
    if (how.at < daysAgo(NEWS_DAYS)) return
    // A second like, after it was taken back, is no news.
    if (on.by === how.by || isResident(this.world, on.by) || momentNotices.has([...key])) return
    const operator = userInfoFor(this.world, people.get(on.by)!, people.get(how.by)!)
    const notice = MomentNotice.whole({
      momentId,
      operateTime: Math.floor(how.at / 1000),
      actionType: how.action,
      targetType: targetOf(on),
      target: NoticeTarget.whole({ content: on.text }),
      moment: NoticeMoment.of({ content: text, photo: pictures[0]?.url ?? null }),
      comment: how.comment && NoticeComment.of({ id: how.comment.id, content: how.comment.text }),
      operator: NoticeOperator.whole({
        ...operator,
        isAuthor: moments.get(momentId)!.by === how.by,
        isLiked: undefined,
        isThank: undefined,
      }),
    })
    const message = sayFrom(this.world, ServiceAccount.interactions, on.by, 'moment_notice', notice, how.at)
    momentNotices.put([...key], message)
    addExperience(this.world, on.by, 1)
  }

  /** Shows in the notice of a comment whether its reader likes it. */
  markLiked({ momentId, id, by }: Readonly<Comment>, reader: number, isLiked: boolean) {
    this.change([momentId, id, by], ({ operator }, receiver) =>
      receiver === reader ? { operator: operator!.with({ isLiked }) } : {},
    )
  }

  /** Shows in the notice of a like that its reader has said thanks. False: they had before, or nobody likes it. */
  markThanked(liked: Written, by: number): boolean {
    let isNew = false
    this.change([isComment(liked) ? liked.momentId : liked.id, liked.id, by], ({ operator }) => {
      isNew = !operator!.isThank
      return { operator: operator!.with({ isThank: true }) }
    })
    return isNew
  }

  forgetMoment({ id }: Readonly<Moment>) {
    this.change([id], () => ({ moment: NoticeMoment.of({ isDelete: true }) }))
    this.world.momentNotices.removeAll({ under: [id] })
  }

  forgetComment({ momentId, id }: Readonly<Comment>) {
    this.change([momentId, id], () => ({ comment: NoticeComment.of({ id, isDelete: true }) }))
  }

  /** Removes what two people were told of each other, as when one blocks the other. */
  removeBetween(one: number, other: number) {
    for (const [reader, by] of [
      [one, other],
      [other, one],
    ] as const) {
      const told = this.world.histories.values({ under: [reader, ServiceAccount.interactions] })
      const gone = told.filter((id) => this.noticeIn(id)?.operator?.userId === by)
      removeMessages(this.world, reader, ServiceAccount.interactions, gone)
    }
  }

  /** The notice in a message; null: its reader has deleted it. */
  private noticeIn(message: string): MomentNotice | null {
    const { data } = ImMessage.fromJson(this.world.messages.get(message))
    return data ? MomentNotice.fromJson((readJson(data) as { data: unknown }).data) : null
  }

  private change(under: number[], changesOf: (notice: MomentNotice, receiver: number) => Partial<MomentNotice>) {
    for (const id of this.world.momentNotices.values({ under })) {
      const notice = this.noticeIn(id)
      if (!notice) continue
      const { receiver } = ImMessage.fromJson(this.world.messages.get(id))
      changeSaid(this.world, id, 'moment_notice', notice.with(changesOf(notice, receiver)))
    }
  }
}

declare module '../World' {
  interface World {
    /** The messages that told people of likes and comments: by the liked item or the comment, and by who did it. */
    momentNotices: Table<string, [moment: number, about: number, by: number]>
  }
}

/** Nobody is told of anything older: a new world begins with months of likes and comments. */
const NEWS_DAYS = 14

function targetOf(written: Written) {
  if (!isComment(written)) return MomentNoticeTarget.moment
  return written.threadId ? MomentNoticeTarget.reply : MomentNoticeTarget.comment
}
