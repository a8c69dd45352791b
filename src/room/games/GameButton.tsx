/*
 * A round button whose badge hangs on `hasClickedGame` in the room's game service, which reads it
 * from `LocalStore`, so one tap counts for later rooms too.
 */
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'
import { showRoomGameListSheet } from './RoomGameListSheet'

/** Opens the list of games. Marked as new until it was tapped once. */
export const GameButton = ({ room }: { room: RoomController }) => {
  const open = () => {
    // Turns `hasClickedGame` true, so the badge goes at once, whether or not a game is then
    // picked.
    room.games.noteClicked()
    void showRoomGameListSheet(room)
  }
  return (
    <AppButton class="relative size-36 shrink-0 rounded-full bg-black/30" label={tr('游戏中心')} onTap={open}>
      <AppImage source="assets/images/room/icon_bottom_game.png" width={20} height={20} />
      {!room.games.hasClickedGame.value && (
        <span class="absolute top-0 -right-4 h-12">
          <AppImage source="assets/images/room/icon_bottom_new.png" width={24} height={12} />
        </span>
      )}
    </AppButton>
  )
}
