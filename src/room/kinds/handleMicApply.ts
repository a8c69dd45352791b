/*
 * Ends the person's own application once it is answered, whatever the answer was.
 */
import { find } from '../../core/services'
import { roomMessage } from './roomMessage'

export const handleMicApply = roomMessage('handle_mic_apply', {
  apply(room, { applyUser }) {
    if (applyUser.userId === find('UserStore').userId) room.seats.endApplication()
  },
})
