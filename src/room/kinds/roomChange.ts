/*
 * Merges news of the room into what is known of it, and ignores news of another room.
 */
import { MicMode, RoomInfo } from '../../models/room'
import { roomMessage } from './roomMessage'

export const roomChange = roomMessage('room_change', {
  apply(room, { roomInfo }) {
    const before = room.state.info.peek()
    const info = before ? before.mergeJson(roomInfo) : RoomInfo.fromJson(roomInfo)
    if (info.roomId !== room.id) return
    room.state.info.value = info
    // Only in request mode is there anything to apply for.
    if (info.micMode !== MicMode.request) room.seats.endApplication()
  },
})
