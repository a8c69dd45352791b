/*
 * Adds whoever a `room_enter` message names to the room's members.
 */
import { roomMessage } from './roomMessage'

export const roomEnter = roomMessage('room_enter', {
  apply: (room, { user }) => room.state.addMember(user),
})
