import { useCallback } from 'preact/hooks'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { ListPlace } from '../../ui/list/ListPlace'
import type { RoomController } from '../RoomController'
import type { RoomLine } from './RoomLine'

const idOf = ({ id }: RoomLine) => id

interface Props {
  room: RoomController
  place?: ListPlace
  class: string
}

/** All that is written in the room. It opens at its end, and stays there as lines come. */
export function RoomPublicScreen({ room, place, class: look }: Props) {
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
      place={place}
      rowHeight={104}
      isLively
    />
  )
}
