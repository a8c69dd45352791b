import { deepMergeJson } from './deepMergeJson'
import { flag, int, list, long, Model, maybe, or, text } from './Model'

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
}) {}

export class GameRoomInviteMsg extends Model('GameRoomInviteMsg', {
  room_id: int,
  game_icon: text,
  game_name: text,
  sender_text: text,
  receiver_text: text,
}) {}
