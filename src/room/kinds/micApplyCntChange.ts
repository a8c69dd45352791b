/*
 * Keeps the room's number of applicants at what the message says.
 */
import { roomMessage } from './roomMessage'

export const micApplyCntChange = roomMessage('mic_apply_cnt_change', {
  apply(room, { micApplyCnt }) {
    room.state.applicantCount.change(micApplyCnt)
  },
})
