import { useCallback } from 'preact/hooks'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { RoomController } from '../RoomController'
import type { RoomLine } from './RoomLine'

const idOf = ({ id }: RoomLine) => id

/** All that is written in the room. It opens at its end, and stays there as lines come. */
export function RoomPublicScreen({ room, class: look }: { room: RoomController; class: string }) {
  const row = useCallback(
    ({ Line, data }: RoomLine) => (
      <div class="py-4">
        <Line room={room} data={data} />
      </div>
    ),
    [room],
  )
  return (
    <GrowingListView
      class={`room-screen ${look}`}
      items={room.messages.lines.value}
      idOf={idOf}
      row={row}
      rowHeight={104}
      isLively
    />
  )
}
