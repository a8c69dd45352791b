import { list, Model, maybe } from './Model'
import { RoomUser } from './room'

/** Somebody came in or left. */
export class RoomPresence extends Model('RoomPresence', { user: RoomUser }) {}

export class SeatChange extends Model('SeatChange', { user: maybe(RoomUser) }) {}
/** All seats, in their order. */
export class SeatsChange extends Model('SeatsChange', { seats: list(SeatChange) }) {}

/** What a room tells those inside, by its `cmd`: what each message carries. Only the service writes them; people write texts. */
export const roomKinds = {
  room_enter: RoomPresence,
  room_leave: RoomPresence,
  seats_change: SeatsChange,
}

export type RoomCmd = keyof typeof roomKinds
export type RoomDataOf<C extends RoomCmd> = InstanceType<(typeof roomKinds)[C]>

export const isRoomCmd = (cmd: unknown): cmd is RoomCmd => typeof cmd === 'string' && Object.hasOwn(roomKinds, cmd)
