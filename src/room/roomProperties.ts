import { MicMode, type RoomInfo, RoomMode } from '../models/room'
import type { RoomController } from './RoomController'

/** Properties of the room for statistics events about seats, gifts and comments. */
export const roomProperties = (info: RoomInfo | null) => ({
  room_id: info?.roomId,
  room_public_id: info?.publicId,
  ...modeProperties(info),
})

/** The same for a comment, under the name that its event has for the room. */
export function commentProperties(info: RoomInfo | null) {
  const { room_id, ...properties } = roomProperties(info)
  return { private_room_id: room_id, ...properties }
}

const ROOM_MODES: Readonly<Record<number, string>> = {
  [RoomMode.normal]: '普通房型',
  [RoomMode.party]: '派对房型',
  [RoomMode.crossRoomPK]: '跨房PK',
  [RoomMode.unionNormal]: '交友房型',
}

export const micModeText = (mode: number | null) => (mode === MicMode.request ? '申请上麦' : '自由上麦')
const roomModeText = (mode: number) => ROOM_MODES[mode] ?? '未知'

const modeProperties = (info: RoomInfo | null) => ({
  owner_id: info?.ownerId,
  occupy_mic_mode: info && micModeText(info.micMode),
  room_mode: info && roomModeText(info.roomMode),
})

/** Properties of the statistics events for entering and leaving a room. */
export const visitProperties = ({ id, source, state }: RoomController) => ({
  enter_type: source,
  private_room_id: id,
  ...modeProperties(state.info.peek()),
  current_online: state.onlineCount.peek(),
})
