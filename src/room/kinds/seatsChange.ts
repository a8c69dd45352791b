/*
 * Passes on the users of all seats, in the order of the message.
 */
import { roomMessage } from './roomMessage'

export const seatsChange = roomMessage('seats_change', {
  apply: (room, { seats }) => room.seats.setSeatUsers(seats.map(({ user }) => user)),
})
