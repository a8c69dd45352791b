import { flag, int, list, Model, maybe, text, withDefault } from './Model'

/** Ends at `expireTimestamp`, in milliseconds. */
export class MineVipModel extends Model('MineVipModel', { is_vip: int, is_cont_sub: int, expire_timestamp: int }) {}

/** The signed-in user's own record. */
export class MineInfoModel extends Model('MineInfoModel', {
  gender: int,
  user_id: int,
  birthday: int,
  status: int,
  following_count: int,
  fans_count: int,
  friend_count: int,
  room_id: maybe(int),
  anchor_room_id: maybe(int),
  nickname: text,
  avatar: text,
  avatar_frame_id: int,
  chat_bubble_id: int,
  medal_ids: list(int),
  tags: list(int),
  public_id: text,
  short_intro: text,
  level: maybe(int),
  exp: maybe(int),
  vip: maybe(MineVipModel),
}) {
  /** `now` is the server's time. */
  isVipActive(now: number): boolean {
    return this.vip !== null && this.vip.isVip >= 1 && this.vip.expireTimestamp > now
  }
}

/** What people change about themselves, one or more at a time. The app writes by this table, and the server reads by it. */
export const profileChanges = {
  nickname: maybe(text),
  avatar: maybe(text),
  short_intro: maybe(text),
  birthday: maybe(int),
}

/** Switches and links for the user's own pages. */
export class MineConfigModel extends Model('MineConfigModel', {
  show_take_look: int,
  show_party_tabbar: flag,
  show_family: flag,
  family_url: text,
  show_host_center: flag,
  host_center_url: text,
  community_rule_url: text,
  emoji_kitchen: text,
  show_luck_tree: int,
  first_draw_buff: list(int),
}) {}

/** The account's own settings. */
export class MyConfigModel extends Model('MyConfigModel', {
  finish_realname: int,
  /** The child lock: 1 on, 0 off. */
  teen_mode: int,
  show_grade_pop: flag,
  is_rwv: flag,
  is_completed_sound_identify: flag,
  phone_number: text,
  h5_certify_url: text,
}) {}

/** The answer of the version check. */
export class EnvDataModel extends Model('EnvDataModel', {
  forced_update: int,
  in_china_mainland: withDefault(flag, true),
  is_switch: flag,
  show_sound_balloon: flag,
}) {}

/** The login's tokens. `access_token_expire_time` is set by this device when they arrive, in seconds by its clock. */
export class UserTokenModel extends Model('UserTokenModel', {
  access_token: text,
  access_token_expire_seconds: int,
  access_token_expire_time: int,
  refresh_token: text,
  refresh_token_expire_seconds: int,
  public_id: text,
  user_id: int,
  im_token: text,
  finish_fill_info: flag,
}) {}
