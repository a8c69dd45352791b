/*
 * Lays out the row of actions at the foot of both room bodies. Most buttons bring their own
 * behaviour and only get the room or its gifts. The pill to write in is made here: it shows the
 * unsent draft, and a tap opens the input dialog unless the room has muted its text.
 */
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { showToast } from '../../ui/toast'
import { showRoomSettingsSheet } from '../admin/RoomSettingsSheet'
import { GameButton } from '../games/GameButton'
import { RoomGiftButton } from '../gifts/RoomGiftButton'
import { showCommentInputDialog } from '../messages/CommentInputDialog'
import type { RoomController } from '../RoomController'
import { MuteButton } from '../seats/MuteButton'
import { SeatButton } from '../seats/SeatButton'

/** The buttons at the foot of a room. On a narrow phone they stand closer, so that their texts fit. */
export const RoomBottomBar = ({ room }: { room: RoomController }) => (
  <footer class="flex h-36 items-center gap-8 px-16 @max-[374px]:gap-4 @max-[374px]:px-10">
    <SeatButton room={room} />
    <CommentPill room={room} />
    <MuteButton room={room} />
    <GameButton room={room} />
    <ImageButton
      class="size-36 shrink-0 rounded-full bg-black/30"
      imageSize={20}
      source="assets/images/room/icon_bottom_more.png"
      label={tr('房间设置')}
      onTap={() => showRoomSettingsSheet(room)}
    />
    <RoomGiftButton gifts={room.gifts} />
  </footer>
)

const CommentPill = ({ room }: { room: RoomController }) => {
  // Undefined while the info has not arrived, which counts as not muted. Reading it during the
  // render redraws the pill when the mute changes.
  const isMuted = room.state.info.value?.textMute
  const write = () => {
    // Tracked before the mute is looked at, so a tap in a muted room counts too.
    trackEvent('voice_chat_room_typein_click')
    // A muted pill stays tappable, so that the tap can explain why nobody can write.
    if (isMuted) showToast(tr('房间公屏功能禁用中，无法打字哦~'))
    else void showCommentInputDialog(room)
  }
  return (
    <AppButton
      class="h-36 min-w-0 flex-1 rounded-18 bg-black/30 px-12 text-14 text-white/60 @max-[374px]:px-8 [:lang(ja)_&]:px-5 [:lang(ja)_&]:text-12"
      onTap={write}
    >
      <span class="flex-1 truncate text-start">
        {isMuted ? tr('公屏关闭') : room.messages.draft.value || tr('聊一聊...')}
      </span>
    </AppButton>
  )
}
