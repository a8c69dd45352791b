import type { RoomController } from '../RoomController'
import { SeatGrid } from '../seats/SeatGrid'
import { RoomBottomBar } from './RoomBottomBar'
import { RoomTopBar } from './RoomTopBar'

/** A room to talk in: the seats, what is written, and what one can do. */
export const ChatModeRoomBody = ({ room }: { room: RoomController }) => (
  <div class="relative flex h-full flex-col pt-safe pb-safe">
    <RoomTopBar room={room} />
    <div class="h-36 shrink" />
    <SeatGrid room={room} />
    <div class="min-h-0 flex-1" />
    <RoomBottomBar room={room} />
  </div>
)
