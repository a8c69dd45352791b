import { flag, int, list, Model, maybe, text } from './Model'
import { RoomInfo } from './room'
import { HandpickSoundCardModel, UserInfoModel } from './user'

/** Somebody to meet: their face, words, pictures and voice on one card. `tags` are the medals that they wear. */
export class HomeHandpickModel extends Model('HomeHandpickModel', {
  id: int,
  user_id: int,
  public_id: text,
  birthday: int,
  gender: int,
  is_vip: int,
  is_online: flag,
  nickname: text,
  avatar: text,
  short_intro: text,
  room_info: maybe(RoomInfo),
  sound_card: maybe(HandpickSoundCardModel),
  album_imgs: list(text),
  tags: list(int),
}) {}

export class FateMatchingUserModel extends Model('FateMatchingUserModel', { user_id: int, avatar: text, name: text }) {}

/** The person and the room with the number that was searched for; either may be missing. */
export class SearchModel extends Model('SearchModel', { user: maybe(UserInfoModel), room: maybe(RoomInfo) }) {}

/** The server's code when there are no more draws today. */
export const NO_DRAWS_LEFT = 3028
