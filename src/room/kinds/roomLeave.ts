import { find } from '../../core/services'
import { roomMessage } from './roomMessage'

export const roomLeave = roomMessage('room_leave', {
  apply(room, { user: { userId } }) {
    room.offers.forget(userId)
    if (userId !== find('UserStore').userId) room.state.removeMember(userId)
  },
})
