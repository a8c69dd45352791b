import { SendGiftInfo } from './gift'
import { flag, int, list, Model, map, maybe, text, withDefault } from './Model'
import { RoomUser } from './room'
import { WishModel, WishTasks } from './wish'

/** For messages that only name a person. */
export class AboutUser extends Model('AboutUser', { user: RoomUser }) {}

export class SeatChange extends Model('SeatChange', { user: maybe(RoomUser) }) {}
/** All seats, in their order. */
export class SeatsChange extends Model('SeatsChange', { seats: list(SeatChange) }) {}

/** Somebody was muted on their seat, or unmuted. */
export class SeatMute extends Model('SeatMute', { room_id: int, user_id: int, muted: flag }) {}
/** How many people have applied for a seat. */
export class ApplicationCount extends Model('ApplicationCount', { mic_apply_cnt: int }) {}
export class ApplicationAnswer extends Model('ApplicationAnswer', {
  apply_user: RoomUser,
  admin_user: RoomUser,
  agree: flag,
}) {}
export class SeatInvitation extends Model('SeatInvitation', { invited_user: RoomUser, admin_user: RoomUser }) {}

/** The changed fields of the room's record, and its `room_id`. */
export class RoomChange extends Model('RoomChange', { room_info: map }) {}

/** Whether somebody was kicked out for good, or for some minutes. */
export const KickKind = { forGood: 1, forTime: 2 } as const
export class KickedUser extends Model('KickedUser', {
  room_id: int,
  type: withDefault(int, KickKind.forGood),
  user: RoomUser,
  operator: RoomUser,
  minutes: int,
}) {}

/** A piece of a line in the room's chat. With a link it can be tapped. */
export class RichTextSegment extends Model('RichTextSegment', {
  text: text,
  start: maybe(int),
  end: maybe(int),
  color: maybe(text),
  deepLink: maybe(text),
}) {}
export class RichTextMessage extends Model('RichTextMessage', { spans: list(RichTextSegment) }) {}

/** The messages that the service sends to everybody in a room, by their `cmd`, and the model of their data. */
export const roomKinds = {
  room_enter: AboutUser,
  room_leave: AboutUser,
  room_change: RoomChange,
  room_rich_text: RichTextMessage,
  user_kicked: KickedUser,
  grant_room_admin: AboutUser,
  revoke_room_admin: AboutUser,
  grant_room_emcee: AboutUser,
  revoke_room_emcee: AboutUser,

  seats_change: SeatsChange,
  room_mic_mute: SeatMute,
  mic_apply_cnt_change: ApplicationCount,
  handle_mic_apply: ApplicationAnswer,
  invite_mic: SeatInvitation,
  kickout_mic: AboutUser,

  room_give_gift: SendGiftInfo,
  wish_tasks_update: WishTasks,
  wish_gift_process: WishModel,
}

export type RoomCmd = keyof typeof roomKinds
export type RoomDataOf<C extends RoomCmd> = InstanceType<(typeof roomKinds)[C]>

export const isRoomCmd = (cmd: unknown): cmd is RoomCmd => typeof cmd === 'string' && Object.hasOwn(roomKinds, cmd)
