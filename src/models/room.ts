import { deepMergeJson } from './deepMergeJson'
import { isObject } from './fieldTypes'
import { type FieldType, flag, int, list, long, Model, maybe, text, withDefault } from './Model'

/** The first one is the owner's, or a compere's. */
export const SEAT_COUNT = 9

export const RoomRole = { owner: 20, admin: 10, compere: 8, anchor: 5, member: 1 } as const
export const RoomMode = { unknown: 0, normal: 1, party: 2, crossRoomPK: 5, unionNormal: 10 } as const
/** Whether everybody may take a seat, or has to apply for one. */
export const MicMode = { unknown: 0, free: 1, request: 2 } as const
export const RoomPlayMode = { normal: 0, game: 1 } as const

/** Whether somebody may run the room. A compere may only on the first seat. */
export const hasManagerRights = (role: number, isOnOwnerSeat: boolean) =>
  role === RoomRole.owner || role === RoomRole.admin || (role === RoomRole.compere && isOnOwnerSeat)

/** Whether somebody is at least a compere, on whatever seat. */
export const isCompereOrAbove = (role: number) => role >= RoomRole.compere

/** The room record that lists, pages, invitations and links pass around. */
export class RoomInfo extends Model('RoomInfo', {
  room_id: int,
  public_id: text,
  owner_id: int,
  title: text,
  room_mode: int,
  play_mode: int,
  game_id: long,
  mic_mode: maybe(int),
  is_locked: withDefault(maybe(flag), false),
  text_mute: flag,
  cover: maybe(text),
  is_recommend: maybe(flag),
}) {
  /** This room after a partial update: a missing key keeps its value, a null resets it. */
  mergeJson(update: unknown): RoomInfo {
    return RoomInfo.fromJson(deepMergeJson(this.toJson(), update))
  }
}

export class RoomUser extends Model('RoomUser', {
  user_id: int,
  gender: int,
  public_id: text,
  nickname: text,
  avatar: text,
  avatar_frame_id: int,
  medal_ids: list(int),
  role: withDefault(int, 1),
  is_vip: int,
  level: maybe(int),
  charm_value: maybe(int),
}) {}

/** Who sits on which seat. A broken row fails the list: left out, it would move all others to wrong seats. */
export const seatedUsers: FieldType<readonly (RoomUser | null)[]> = {
  none: [],
  read(json) {
    if (!Array.isArray(json)) throw new TypeError('expected a list of seats')
    return json.map((user) => (isObject(user) ? RoomUser.fromJson(user) : null))
  },
}

/** How to join a room's voices. `channel_name` is also the group of its messages. */
export class RtcConfig extends Model('RtcConfig', { channel_type: int, channel_name: text, token: text }) {}

/** The person's own role in a room. */
export class MyInfo extends Model('MyInfo', {
  role: withDefault(int, RoomRole.member),
  is_follow: withDefault(int, 1),
}) {}

/** What the server tells of a room: how to enter it, or the person's own role there. */
export class RoomData extends Model('RoomData', {
  room_info: maybe(RoomInfo),
  rtc_config: maybe(RtcConfig),
  my_info: maybe(MyInfo),
}) {}

export class GameRoomInviteMsg extends Model('GameRoomInviteMsg', {
  room_id: int,
  game_icon: text,
  game_name: text,
  sender_text: text,
  receiver_text: text,
}) {}

/** What a room's menu offers to those who run it. */
export class RoomEntranceConf extends Model('RoomEntranceConf', { show_room_data: flag }) {}

/** A picture that leads to an activity. */
export class RoomEntranceItem extends Model('RoomEntranceItem', {
  id: int,
  type: int,
  display_page: text,
  status: int,
  sort: int,
  start_time: int,
  end_time: int,
  icon: text,
  link_url: text,
}) {}

/** Current activities: `banners` for the party tab, `widgets` for inside the rooms. */
export class RoomEntrance extends Model('RoomEntrance', {
  banners: list(RoomEntranceItem),
  widgets: list(RoomEntranceItem),
}) {}
