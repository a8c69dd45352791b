import { GameView } from '../games/GameView'
import { RoomPublicScreen } from '../messages/RoomPublicScreen'
import type { RoomController } from '../RoomController'
import { SeatRow } from '../seats/SeatRow'
import { RoomBottomBar } from './RoomBottomBar'
import { RoomSideEntries } from './RoomSideEntries'
import { RoomTopBar } from './RoomTopBar'

/** A room that plays: the game behind one row of small seats. Touches between the bars are the game's. */
export const GameModeRoomBody = ({ room }: { room: RoomController }) => (
  <div class="relative h-full">
    <GameView games={room.games} />
    <div class="pointer-events-none relative flex h-full flex-col pt-safe pb-safe *:pointer-events-auto">
      <RoomTopBar room={room} />
      <SeatRow room={room} />
      <div class="pointer-events-none! min-h-0 flex-1" />
      <RoomPublicScreen
        room={room}
        place={room.messages.place}
        class="mb-10 max-h-108 min-h-108 mask-t-from-88% pr-76 pl-16"
      />
      <RoomBottomBar room={room} />
    </div>
    <RoomSideEntries room={room} isSmall />
  </div>
)
