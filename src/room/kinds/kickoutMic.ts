/*
 * Passes on to the room's seats who was taken off one.
 */
import { roomMessage } from './roomMessage'

export const kickoutMic = roomMessage('kickout_mic', {
  apply: (room, { user }) => room.seats.onTakenOffSeat(user.userId),
})
