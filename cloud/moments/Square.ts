/*
 * Keeps moments, comments and likes together with the index tables that find them, and passes each
 * change on to the notices. Threads are one level deep: an answer to an answer is stored under the
 * comment that began the thread. Reading goes through momentFor and commentFor, which apply
 * blocks, while the changing methods take records already looked up and check no rights
 * themselves.
 */
import { isBlockBetween } from '../people/followAndBlock'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { MomentNotices } from './MomentNotices'
import { type Comment, isComment, type Moment, type Written } from './records'

/** Moments, comments and likes, with the rules for them. What somebody may not see is undefined for them. */
export class Square {
  private notices = new MomentNotices(this.world)

  constructor(private world: World) {}

  maySee = (me: number, by: number) => !isBlockBetween(this.world, me, by)

  momentFor(me: number, id: number): Readonly<Moment> | undefined {
    const moment = this.world.moments.get(id)
    return moment && this.maySee(me, moment.by) ? moment : undefined
  }

  commentFor(me: number, id: number): Readonly<Comment> | undefined {
    const comment = this.world.comments.get(id)
    if (!comment || !this.maySee(me, comment.by)) return undefined
    // Climbs from an answer to its thread and on to the moment, so one blocked writer on that path
    // hides all that is below.
    const above = comment.threadId ? this.commentFor(me, comment.threadId) : this.momentFor(me, comment.momentId)
    return above && comment
  }

  /** The number of comments below a moment or a comment, with all answers. */
  countBelow(me: number, id: number): number {
    const seen = this.world.commentsUnder.entries({ under: [id] }).filter(([, by]) => this.maySee(me, by))
    // A comment with two answers counts 1 + 2 = 3. Leaving out a writer who may not be seen also
    // drops the answers below, as the recursion never gets there.
    return seen.reduce((sum, [[, comment]]) => sum + 1 + this.countBelow(me, comment), 0)
  }

  publish(moment: Omit<Moment, 'id'>): Readonly<Moment> {
    const id = newId(this.world)
    this.world.momentsOf.put([moment.by, id], id)
    return this.world.moments.put(id, { ...moment, id })
  }

  removeMoment(moment: Readonly<Moment>) {
    const { id, by } = moment
    // Comes before forgetBelow: it drops the moment's notice keys, so removing the comments
    // afterwards finds no notices left to change.
    this.notices.forgetMoment(moment)
    this.world.moments.remove(id)
    this.world.momentsOf.remove([by, id])
    this.forgetBelow(id)
  }

  /** Comments on a moment, or answers a comment. */
  addComment(by: number, to: Written, text: string, { at = Date.now(), isHidden = false } = {}) {
    const id = newId(this.world)
    // Answering comment 9 of thread 7 on moment 5 gives momentId 5, threadId 7 and the writer of 9
    // as hearer. A comment directly on the moment has 0 for both thread and hearer.
    const [momentId, threadId, hearer] = isComment(to) ? [to.momentId, to.threadId || to.id, to.by] : [to.id, 0, 0]
    this.world.commentsUnder.put([threadId || momentId, id], by)
    const comment = this.world.comments.put(id, { id, momentId, by, at, text, threadId, to: hearer, isHidden })
    if (!isHidden) this.notices.tellOfComment(to, comment)
    return comment
  }

  /** Hides a comment that may break the rules. */
  hide({ id }: Readonly<Comment>) {
    // The record stays in its tables, marked as hidden, while its notice reads as if the comment
    // were deleted.
    this.notices.forgetComment(this.world.comments.change(id, { isHidden: true }))
  }

  /** Counts one more comment for today. False: that is more than `most`. */
  countComment(by: number, most: number): boolean {
    const { commentsADay } = this.world
    const said = commentsADay.get([by, dayOf()]) ?? 0
    commentsADay.put([by, dayOf()], said + 1)
    // With most at 10, the tenth call finds 9 and passes; the eleventh finds 10 and fails. Failed
    // calls are counted too.
    return said < most
  }

  mayRemoveComment(me: number, { by, momentId, threadId }: Readonly<Comment>): boolean {
    const { moments, comments } = this.world
    return [by, moments.get(momentId)?.by, comments.get(threadId)?.by].includes(me)
  }

  removeComment(comment: Readonly<Comment>) {
    const { id, momentId, threadId } = comment
    this.notices.forgetComment(comment)
    this.world.comments.remove(id)
    this.world.commentsUnder.remove([threadId || momentId, id])
    this.forgetBelow(id)
  }

  private forgetBelow(id: number) {
    this.world.likes.removeAll({ under: [id] })
    // Calls removeComment, which calls back here for what lies below. It ends because nothing is
    // stored under an answer.
    for (const [, comment] of this.world.commentsUnder.keys({ under: [id] }))
      this.removeComment(this.world.comments.get(comment)!)
  }

  like(written: Written, by: number, isLiked: boolean, at = Date.now()) {
    if (isLiked) {
      this.world.likes.put([written.id, by], true)
      this.notices.tellOfLike(written, by, at)
    } else this.world.likes.remove([written.id, by])
    // Runs for a like taken back as well, so that the notice by which this person heard of the
    // comment follows both ways. Taking a like back leaves the notice of the like itself in place.
    if (isComment(written)) this.notices.markLiked(written, by, isLiked)
  }
}
