import { throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'

const AGAIN_MS = 1500

/** What the person does in the room, at the thumb. */
export const RoomBottomBar = ({ room }: { room: RoomController }) => (
  <footer class="flex h-36 items-center gap-8 px-16">
    <MicButton room={room} />
  </footer>
)

const MicButton = ({ room: { seats } }: { room: RoomController }) => {
  const isSeated = seats.mySeat !== null
  return (
    <AppButton
      class="flex h-36 items-center gap-5 rounded-18 bg-black/30 px-12 text-14 text-white/60"
      onTap={() =>
        isSeated
          ? throttle('leave_mic', AGAIN_MS, () => void seats.leaveMic())
          : throttle('request_mic', AGAIN_MS, () => void seats.takeMic())
      }
    >
      <AppImage source="assets/images/room/btn_join_mic.png" width={20} height={20} />
      {isSeated ? tr('下麦') : tr('上麦')}
    </AppButton>
  )
}
