import { useCallback } from 'preact/hooks'
import { GrowingListView } from '../../ui/list/GrowingListView'
import type { ListPlace } from '../../ui/list/ListPlace'
import type { RoomController } from '../RoomController'
import type { ScreenRow } from './ScreenRow'

const idOf = ({ id }: ScreenRow) => id

interface Props {
  room: RoomController
  place?: ListPlace
  class: string
}

/** All that is written in the room. It opens at its end, and stays there as rows come. */
export function RoomPublicScreen({ room, place, class: look }: Props) {
  const row = useCallback(
    ({ Row, data }: ScreenRow) => (
      <div class="py-4">
        <Row room={room} data={data} />
      </div>
    ),
    [room],
  )
  return (
    <GrowingListView
      class={`room-screen ${look}`}
      items={room.messages.rows.value}
      idOf={idOf}
      row={row}
      place={place}
      rowHeight={104}
      isLively
    />
  )
}
