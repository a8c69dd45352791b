import { flag, int, list, Model, maybe, text } from './Model'
import { RoomInfo } from './room'

export class UserTagModel extends Model('UserTagModel', { id: int, name: text, img: text }) {}

/** The review of a voice card. Others can hear it once it is approved. */
export const ReviewState = { waiting: 1, approved: 2 } as const

/** A user's recorded voice card. */
export class SoundCardModel extends Model('SoundCardModel', {
  id: int,
  duration: int,
  url: text,
  is_liked: flag,
  review_state: int,
}) {}

/** The voice card of a recommended user. Has no `review_state`. */
export class HandpickSoundCardModel extends Model('SoundCardModel', {
  id: int,
  duration: int,
  url: text,
  is_liked: flag,
}) {}

/** The user record that most features show and pass around. */
export class UserInfoModel extends Model('UserInfoModel', {
  gender: int,
  user_id: int,
  birthday: int,
  nickname: text,
  avatar: text,
  public_id: text,
  short_intro: text,
  avatar_frame_id: int,
  chat_bubble_id: int,
  medal_ids: list(int),
  status: int,
  level: maybe(int),
  room_info: maybe(RoomInfo),
  is_following: maybe(flag),
  is_black: maybe(flag),
  tags: maybe(list(int)),
  sound_card: maybe(SoundCardModel),
  is_anchor: int,
  is_vip: int,
  is_friend: flag,
  room_id: int,
  is_online: flag,
  record_id: int,
}) {}

/** How close two users are. Times are in milliseconds. */
export class IntimacyModel extends Model('IntimacyModel', {
  user1: maybe(UserInfoModel),
  user2: maybe(UserInfoModel),
  intimacy_level: int,
  intimacy_val: int,
  start_time: int,
  end_time: int,
  relation_union_id: text,
  relation_type_id: int,
  share_tip: maybe(text),
}) {}

/** A photo of an album. It has no id until it is saved on the server. */
export class UserPhotoModel extends Model('UserPhotoModel', { id: maybe(int), url: text }) {}

/** The counts on the tabs of a person's page. */
export class SocialCounts extends Model('SocialCounts', {
  moment_cnt: int,
  guardian_cnt: int,
  intimate_relation_cnt: int,
}) {}
