import { LuckyTreeRoomEntry } from '../../mission/luckyTree/LuckyTreeRoomEntry'
import { FirstChargeEntrance } from '../../wallet/firstCharge/FirstChargeEntrance'
import { RoomActivityPendant } from '../activities/RoomActivityPendant'
import type { RoomController } from '../RoomController'

interface Props {
  room: RoomController
  /** Small enough to stand beside the comments, and to leave the rest to a game. */
  isSmall?: boolean
}

/** What a room offers at its side, above the row of buttons; smaller on a short phone, where it would cover the seats. */
export const RoomSideEntries = ({ room, isSmall = false }: Props) => (
  <div
    class={`absolute right-10 bottom-[calc(max(10px,env(safe-area-inset-bottom))+46px)] flex origin-bottom-right flex-col items-center ${isSmall ? 'scale-60 gap-10' : 'gap-14 pb-12 [@media(min-aspect-ratio:10/19)_and_(min-height:600px)]:scale-80 [@media(max-height:599px)]:scale-60'}`}
  >
    <FirstChargeEntrance />
    <RoomActivityPendant activities={room.activities} />
    <LuckyTreeRoomEntry place={room.gifts} />
  </div>
)
