import { tr } from '../../core/translations'
import { MicMode, RoomInfo } from '../../models/room'
import { GoldSpan, LineBox } from '../messages/parts'
import type { DrawLine } from '../messages/RoomLine'
import { micModeText } from '../roomModes'
import { roomMessage } from './roomMessage'

const MicModeLine: DrawLine<number | null> = ({ data: micMode }) => (
  <LineBox class="rounded-12!">
    <GoldSpan>{tr('房间已切换为')}</GoldSpan> {tr(micModeText(micMode))} <GoldSpan>{tr('模式')}</GoldSpan>
  </LineBox>
)

export const roomChange = roomMessage('room_change', {
  apply(room, { roomInfo }) {
    const before = room.state.info.peek()
    const info = before ? before.mergeJson(roomInfo) : RoomInfo.fromJson(roomInfo)
    if (info.roomId !== room.id) return
    room.state.info.change(info)
    if (info.micMode !== MicMode.request) room.seats.endApplication()
    if (info.micMode !== before?.micMode) room.messages.addLocalMessage(MicModeLine, info.micMode)
    if (info.textMute !== before?.textMute) room.messages.onTextMuteChanged(info.textMute)
  },
})
