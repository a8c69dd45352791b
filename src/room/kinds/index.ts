import type { RoomCmd } from '../../models/roomKinds'
import { roomEnter } from './roomEnter'
import { roomLeave } from './roomLeave'
import type { RoomMessageKind } from './roomMessage'
import { seatsChange } from './seatsChange'

/** Every kind of message that a room hears. */
export const kinds: { readonly [C in RoomCmd]: RoomMessageKind } = {
  room_enter: roomEnter,
  room_leave: roomLeave,
  seats_change: seatsChange,
}
