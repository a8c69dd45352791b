import { RoomActivityPendant } from '../activities/RoomActivityPendant'
import type { RoomController } from '../RoomController'

/** What a room offers at its side, above the row of buttons. */
export const RoomSideEntries = ({ room }: { room: RoomController }) => (
  <div class="absolute right-10 bottom-[calc(max(10px,env(safe-area-inset-bottom))+58px)] flex flex-col gap-14">
    <RoomActivityPendant activities={room.activities} />
  </div>
)
