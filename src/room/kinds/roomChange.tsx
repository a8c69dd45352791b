import { onChange } from '../../core/onChange'
import { tr } from '../../core/translations'
import { MicMode, RoomInfo } from '../../models/room'
import type { DrawRow } from '../messages/ScreenRow'
import { GoldSpan, ScreenRowBox } from '../messages/screenRowParts'
import type { RoomController } from '../RoomController'
import { micModeText } from '../roomProperties'
import { roomMessage } from './roomMessage'

const MicModeLine: DrawRow<number | null> = ({ data: micMode }) => (
  <ScreenRowBox class="rounded-12!">
    <GoldSpan>{tr('房间已切换为')}</GoldSpan> {tr(micModeText(micMode))} <GoldSpan>{tr('模式')}</GoldSpan>
  </ScreenRowBox>
)

export const roomChange = roomMessage('room_change', {
  apply(room, { roomInfo }) {
    const before = room.state.info.peek()
    const info = before ? before.mergeJson(roomInfo) : RoomInfo.fromJson(roomInfo)
    if (info.roomId !== room.id) return
    room.state.info.change(info)
    if (info.micMode !== MicMode.request) room.seats.endApplication()
  },
})

/**
 * Writes on the public screen what has changed of the room, however that became known: after a cut the new state is there
 * without a message. Call the result to stop.
 */
export function writeRoomChanges({ state, messages }: RoomController): () => void {
  let before = state.info.peek()
  return onChange(state.info, (now) => {
    const { micMode, textMute = false } = before ?? {}
    before = now
    if (!now) return
    if (micMode !== undefined && now.micMode !== micMode) messages.addLocalMessage(MicModeLine, now.micMode)
    if (now.textMute !== textMute) messages.onTextMuteChanged(now.textMute)
  })
}
