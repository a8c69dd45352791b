/*
 * Asks the invited person, in a sheet, to take a seat. Whoever has one already is not asked, and
 * invitations that follow within 1500 ms are throttled.
 */
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { throttle } from '../../core/throttle'
import { showMicInviteSheet } from '../seats/MicInviteDialog'
import { roomMessage } from './roomMessage'

const AGAIN_MS = 1500

export const inviteMic = roomMessage('invite_mic', {
  apply(room, { invitedUser, adminUser }) {
    if (room.seats.mySeat) return logError('invite_mic消息忽略 - 用户已在麦上', 'room')
    if (invitedUser.userId !== find('UserStore').userId) return
    throttle('invite_mic', AGAIN_MS, () => void showMicInviteSheet(room, adminUser))
  },
})
