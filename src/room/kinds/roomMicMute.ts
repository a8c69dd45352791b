/*
 * Shows on the seats whether somebody is muted, if the message is about this room.
 */
import { roomMessage } from './roomMessage'

export const roomMicMute = roomMessage('room_mic_mute', {
  apply(room, { roomId, userId, muted }) {
    if (roomId === room.id) room.seats.showMuted(userId, muted)
  },
})
