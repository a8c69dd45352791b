/*
 * Turns stored moments and comments into models as one reader sees them. The functions share the
 * world, that reader and one Square, so each reader needs a set of their own. A page begins in
 * below, which gives stored comments that the caller maps with comment or reply. A comment gets
 * its first replies the same way, while a reply asks for none, so nesting ends there.
 */
import { CommentModel, HIDDEN_COMMENT, MomentImageModel, MomentModel, ReplyModel } from '../../src/models/moment'
import { roomShownTo, userInfoFor } from '../people/followAndBlock'
import type { Person } from '../people/people'
import { roomInfoOf } from '../rooms/records'
import { pageAfter } from '../server/pageAfter'
import type { World } from '../World'
import type { Comment, Moment } from './records'
import { Square } from './Square'

const FIRST_REPLIES = 3

/** Models of moments and comments, as one person sees them. */
export function momentsShownTo(world: World, me: Readonly<Person>) {
  const square = new Square(world)
  // Moments and comments are counted here by bare id, so no id may stand for both. Unlike
  // countBelow, this doesn't depend on the reader.
  const likeCount = (id: number) => world.likes.count({ under: [id] })
  const isLiked = (id: number) => world.likes.has([id, me.id])
  const person = (id: number) => userInfoFor(world, me, world.people.get(id)!)

  function moment({ id, by, at, text, pictures }: Readonly<Moment>): MomentModel {
    const room = roomShownTo(world, me.id, by)
    return MomentModel.whole({
      id,
      userId: by,
      createTimestamp: Math.floor(at / 1000),
      commentCount: square.countBelow(me.id, id),
      likeCount: likeCount(id),
      isLiked: isLiked(id),
      content: text,
      user: person(by).with({ roomInfo: room ? roomInfoOf(room) : null }),
      images: pictures.map((picture) => MomentImageModel.whole(picture)),
      type: undefined,
      extra: undefined,
    })
  }

  // A hidden comment keeps its place, writer and likes, and only its text is blanked. Times become
  // whole seconds: 90,500 ms gives 90.
  const valuesOf = ({ id, momentId, by, at, text, threadId, to, isHidden }: Readonly<Comment>) => ({
    id,
    momentId,
    refId: threadId,
    type: undefined,
    createTimestamp: Math.floor(at / 1000),
    likeCount: likeCount(id),
    isLike: isLiked(id),
    content: isHidden ? '' : text,
    status: isHidden ? HIDDEN_COMMENT : 0,
    sender: person(by),
    receiver: to ? person(to) : null,
  })
  const reply = (comment: Readonly<Comment>) => ReplyModel.whole({ ...valuesOf(comment), repliesTotalCount: undefined })

  /** A page of the comments below a moment or a comment. */
  function below(id: number, lastId: string, how: { size?: number; isOldestFirst?: boolean } = {}) {
    const isShown = (by: number) => square.maySee(me.id, by)
    // The table's values are the writers, so isShown can judge a row before its comment is loaded.
    const { keys, lastId: next } = pageAfter(lastId, world.commentsUnder, { ...how, under: [id], isShown })
    return { comments: keys.map(([, comment]) => world.comments.get(comment)!), lastId: next }
  }

  const comment = (one: Readonly<Comment>) =>
    CommentModel.whole({
      ...valuesOf(one),
      repliesTotalCount: square.countBelow(me.id, one.id),
      replies: below(one.id, '', { size: FIRST_REPLIES }).comments.map(reply),
    })

  return { moment, comment, reply, below }
}
