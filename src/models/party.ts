import { flag, int, list, long, Model, maybe, text } from './Model'
import { MyInfo } from './room'
import { UserInfoModel } from './user'

/** Small icons on the corner of a room's card. */
export class PartyTagIconModel extends Model('PartyTagIconModel', { top_left: list(text) }) {}

/** A room as lists show it. */
export class PartyModel extends Model('PartyModel', {
  room_id: int,
  owner_id: int,
  game_id: long,
  member_cnt: int,
  room_mode: int,
  public_id: text,
  title: text,
  cover: text,
  member_avatars: list(text),
  icon: maybe(PartyTagIconModel),
}) {}

/** A room that somebody runs or follows. */
export class MineRoomModel extends Model('MineRoomModel', {
  room_id: int,
  public_id: text,
  owner_id: int,
  title: text,
  cover: text,
  /** Somebody is inside. */
  is_active: flag,
  my_info: MyInfo,
}) {}

/** An invitation into a room that a popup shows: `popupStyle` 1 at the top, 2 in the centre. */
export class RecommendRoomEntrance extends Model('RecommendRoomEntrance', {
  room_id: int,
  popup_style: int,
  owner: maybe(UserInfoModel),
  member_avatars: list(text),
  tips: text,
  countdown: int,
  button_name: text,
}) {}
