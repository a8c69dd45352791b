import { find } from '../../core/services'
import { roomMessage } from './roomMessage'

export const roomLeave = roomMessage('room_leave', {
  apply(room, { user }) {
    if (user.userId !== find('UserStore').userId) room.state.removeMember(user.userId)
  },
})
