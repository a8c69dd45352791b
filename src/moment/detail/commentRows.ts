import type { CommentModel, ReplyModel } from '../../models/moment'
import type { RowId } from '../../ui/list/findPlace'

/** A comment, or an answer to one. `thread` is the comment that began it, with the answers that are shown. */
export interface CommentOrReply {
  comment: ReplyModel
  thread: CommentModel
}

/** The button for more answers. */
interface MoreReplies {
  comment: null
  thread: CommentModel
}

export type ThreadRow = CommentOrReply | MoreReplies

export const isReply = ({ comment, thread }: CommentOrReply) => comment !== thread

/** Comments and answers stand in rows of their own: a thread may be longer than the screen. */
export const rowsOf = (thread: CommentModel): readonly ThreadRow[] => [
  ...[thread, ...thread.replies].map((comment) => ({ comment, thread })),
  ...(thread.repliesTotalCount > thread.replies.length ? [{ comment: null, thread }] : []),
]

export const idOfRow = ({ comment, thread }: ThreadRow): RowId => comment?.id ?? `more ${thread.id}`
