import { flag, int, list, Model, map, maybe, text } from './Model'
import { UserInfoModel } from './user'

/** The lists of moments, by their number on the server. */
export const MomentListType = { newest: 1, follow: 2, user: 3, batch: 4, recommend: 5 } as const

/** The kinds that this version can show. */
export const MomentKind = { normal: 0 } as const

export class MomentImageModel extends Model('MomentImageModel', { url: text, width: int, height: int }) {}

/** A short post. Its time is in seconds. */
export class MomentModel extends Model('MomentModel', {
  type: int,
  id: int,
  user_id: int,
  create_timestamp: int,
  comment_count: int,
  like_count: int,
  is_liked: flag,
  content: text,
  user: maybe(UserInfoModel),
  images: list(MomentImageModel),
  extra: maybe(map),
}) {}

/** The `status` of a comment that is hidden since it may break the rules. */
export const HIDDEN_COMMENT = -2

const commentFields = {
  id: int,
  moment_id: int,
  type: int,
  ref_id: int,
  replies_total_count: int,
  create_timestamp: int,
  like_count: int,
  is_like: flag,
  content: text,
  status: int,
  sender: maybe(UserInfoModel),
  /** Whom it answers. */
  receiver: maybe(UserInfoModel),
}

/** An answer to a comment, or to another answer below the same one. Its time is in seconds. */
export class ReplyModel extends Model('CommentModel', commentFields) {}

/** A comment on a moment, with the first answers to it. */
export class CommentModel extends Model('CommentModel', { ...commentFields, replies: list(ReplyModel) }) {}

export class MomentCommentRes extends Model('MomentCommentRes', {
  total_count: int,
  comments: list(CommentModel),
  last_id: maybe(text),
}) {}
