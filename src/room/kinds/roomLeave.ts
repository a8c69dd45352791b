/*
 * Clears what the room holds about somebody who left: the invite suggestion, then the seat.
 */
import { find } from '../../core/services'
import { roomMessage } from './roomMessage'

export const roomLeave = roomMessage('room_leave', {
  apply(room, { user: { userId } }) {
    room.inviteSuggestions.cancel(userId)
    room.seats.emptySeatOf(userId)
    // One's own entry stays in the member list.
    if (userId !== find('UserStore').userId) room.state.removeMember(userId)
  },
})
