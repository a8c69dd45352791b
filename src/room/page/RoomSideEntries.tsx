import { LuckyTreeRoomEntry } from '../../mission/luckyTree/LuckyTreeRoomEntry'
import { FirstChargeEntrance } from '../../wallet/firstCharge/FirstChargeEntrance'
import { RoomActivityPendant } from '../activities/RoomActivityPendant'
import type { RoomController } from '../RoomController'

/** What a room offers at its side, above the row of buttons. */
export const RoomSideEntries = ({ room }: { room: RoomController }) => (
  <div class="absolute right-10 bottom-[calc(max(10px,env(safe-area-inset-bottom))+58px)] flex flex-col items-center gap-14">
    <FirstChargeEntrance />
    <RoomActivityPendant activities={room.activities} />
    <LuckyTreeRoomEntry place={room.gifts} />
  </div>
)
