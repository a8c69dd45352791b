import type { RoomController } from '../RoomController'
import { MicSeatsView } from './MicSeatsView'

/** All seats in one row, small: for a room that plays a game. */
export const SeatRow = ({ room }: { room: RoomController }) => (
  <div class="scroll-row my-6 flex h-69 shrink-0 items-start gap-18 px-16 pt-2">
    {room.state.seats.map((seat, at) => (
      <MicSeatsView key={at} room={room} seat={seat} isSmall />
    ))}
  </div>
)
