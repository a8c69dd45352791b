/*
 * Puts the person out when a message names both this room and them, and tells them for good or for
 * how long. Anybody else's kick changes nothing here.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { PutOut } from '../../models/roomKinds'
import { showToast } from '../../ui/toast'
import { banText } from '../banText'
import { roomMessage } from './roomMessage'

/** Whom it hits reads one sentence, wherever they are in the app. */
export const userKicked = roomMessage('user_kicked', {
  apply(room, { roomId, type, user, minutes }) {
    if (roomId !== room.id || user.userId !== find('UserStore').userId) return
    // A type that is neither of the two has no effect.
    if (type === PutOut.forGood) {
      find('RoomManager').leaveRoom('被拉黑')
      showToast(tr('你已被踢出房间'))
    } else if (type === PutOut.forTime) {
      find('RoomManager').leaveRoom('被踢出')
      showToast(banText(minutes))
    }
  },
})
