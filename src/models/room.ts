import { deepMergeJson } from './deepMergeJson'
import { isObject } from './kinds'
import { flag, int, type Kind, list, long, Model, maybe, or, text } from './Model'

/** The first one is the host's. */
export const SEAT_COUNT = 9

export const RoomRole = { owner: 20, admin: 10, compere: 8, anchor: 5, member: 1 } as const
export const RoomMode = { unknown: 0, normal: 1, party: 2, crossRoomPK: 5, unionNormal: 10 } as const
/** Whether a seat can be taken, or has to be asked for. */
export const MicMode = { unknown: 0, free: 1, request: 2 } as const
export const RoomPlayMode = { normal: 0, game: 1 } as const

/** Who runs the room: a host only while they sit on the first seat. */
export const hasManagerRights = (role: number, isOnHostSeat: boolean) =>
  role === RoomRole.owner || role === RoomRole.admin || (role === RoomRole.compere && isOnHostSeat)

/** Who looks after what is said and given, wherever they sit. */
export const isHost = (role: number) => role >= RoomRole.compere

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
  is_locked: or(maybe(flag), false),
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
  role: or(int, 1),
  is_vip: int,
  level: maybe(int),
  charm_value: maybe(int),
  /** On a seat: whether they keep quiet there. Null where nothing is said of it. */
  muted: maybe(flag),
}) {}

/** Who sits where. Nobody is left out of it: the next one would sit on a wrong seat. */
export const seatedUsers: Kind<readonly (RoomUser | null)[]> = {
  none: [],
  read(json) {
    if (!Array.isArray(json)) throw new TypeError('expected a list of seats')
    return json.map((user) => (isObject(user) ? RoomUser.fromJson(user) : null))
  },
}

/** Where a room talks: the name is that of its voices, and of the group that carries its messages. */
export class RtcConfig extends Model('RtcConfig', { channel_type: int, channel_name: text, token: text }) {}

/** What the person is in a room. `has_applied`: they wait for a seat. */
export class MyInfo extends Model('MyInfo', {
  role: or(int, RoomRole.member),
  is_follow: or(int, 1),
  has_applied: flag,
}) {}

/** What opens a room to somebody. */
export class RoomData extends Model('RoomData', {
  room_info: maybe(RoomInfo),
  rtc_config: maybe(RtcConfig),
  my_info: maybe(MyInfo),
  seats: seatedUsers,
}) {}

export class GameRoomInviteMsg extends Model('GameRoomInviteMsg', {
  room_id: int,
  game_icon: text,
  game_name: text,
  sender_text: text,
  receiver_text: text,
}) {}

/** What a room offers to those who run it. */
export class RoomEntranceConf extends Model('RoomEntranceConf', { show_room_data: flag }) {}

/** One activity, by a picture that leads to it. */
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

/** What is on: banners for the party tab, small signs for the rooms. */
export class RoomEntrance extends Model('RoomEntrance', {
  banners: list(RoomEntranceItem),
  widgets: list(RoomEntranceItem),
}) {}
