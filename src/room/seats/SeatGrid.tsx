import type { RoomController } from '../RoomController'
import { MicSeatsView } from './MicSeatsView'

const ROWS = [[0], [1, 2, 3, 4], [5, 6, 7, 8]]

/** The first seat above, the others in two rows. Where letters are large the rows scroll, so that what is written has a place. */
export const SeatGrid = ({ room }: { room: RoomController }) => (
  <div class="flex flex-col gap-12 px-23 large:max-h-[45%] large:overflow-y-auto">
    {ROWS.map((row) => (
      <div key={row[0]} class={`flex ${row.length > 1 ? 'justify-between' : 'justify-center'}`}>
        {row.map((at) => (
          <MicSeatsView key={at} room={room} seat={room.state.seats[at]!} />
        ))}
      </div>
    ))}
  </div>
)
