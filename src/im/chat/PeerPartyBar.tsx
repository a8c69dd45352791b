import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { RoomInfo } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import { MarqueeText } from '../../ui/marquee/MarqueeText'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'

/**
 * Names the voice room that the other is in. A tap enters it. It comes and goes while one reads, so it lies over the
 * messages: `ChatProfileCard` keeps its place free above the first of them.
 */
export const PeerPartyBar = ({ room }: { room: RoomInfo }) => (
  <AppButton
    class="absolute inset-x-16 top-4 z-1 h-40 gap-8 rounded-20 bg-page bg-linear-to-r from-[#fffbab]/10 to-[#fffbab]/10 px-14 text-14 text-[#fffbab]"
    onTap={() => find('RoomManager').enterRoom(room.roomId, '私聊中房间在线状态')}
  >
    <PartyLiveTag size={14} isYellow />
    <MarqueeText class="flex-1 text-start">{tr('在派对：') + room.title}</MarqueeText>
    <AppImage source="assets/icons/party_state_arrow.png" width={14} height={14} />
  </AppButton>
)
