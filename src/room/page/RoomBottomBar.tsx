import { RoomGiftButton } from '../gifts/RoomGiftButton'
import type { RoomController } from '../RoomController'
import { MicButton } from '../seats/MicButton'
import { MuteButton } from '../seats/MuteButton'

/** What the person does in the room, at the thumb. */
export const RoomBottomBar = ({ room }: { room: RoomController }) => (
  <footer class="flex h-36 items-center gap-8 px-16">
    <MicButton room={room} />
    <span class="flex-1" />
    <MuteButton room={room} />
    <RoomGiftButton gifts={room.gifts} />
  </footer>
)
