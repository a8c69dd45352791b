import { flag, int, list, Model, map, maybe, text } from './Model'
import { UserInfoModel } from './user'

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
