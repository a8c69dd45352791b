import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { RoomInfo } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import { MarqueeText } from '../../ui/marquee/MarqueeText'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'

/** Names the voice room that the other is in. A tap enters it. */
export const PeerPartyBar = ({ room }: { room: RoomInfo }) => (
  <AppButton
    class="mx-16 mb-4 h-40 gap-8 rounded-20 bg-[#fffbab]/10 px-14 text-14 text-[#fffbab]"
    onTap={() => find('RoomManager').enterRoom(room.roomId, '私聊中房间在线状态')}
  >
    <PartyLiveTag size={14} isYellow />
    <MarqueeText class="flex-1 text-start">{tr('在派对：') + room.title}</MarqueeText>
    <AppImage source="assets/icons/party_state_arrow.png" width={14} height={14} />
  </AppButton>
)
