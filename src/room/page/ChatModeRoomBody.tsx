import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { RoomWishEntry } from '../../gift/wish/RoomWishEntry'
import { RoomPublicScreen } from '../messages/RoomPublicScreen'
import type { RoomController } from '../RoomController'
import { SeatGrid } from '../seats/SeatGrid'
import { RoomBottomBar } from './RoomBottomBar'
import { RoomSideEntries } from './RoomSideEntries'
import { RoomTopBar } from './RoomTopBar'

/** A room to talk in: the seats, what is written, and what one can do. */
export const ChatModeRoomBody = ({ room }: { room: RoomController }) => (
  <div class="relative isolate flex h-full flex-col pt-safe pb-safe">
    <RoomTopBar room={room} />
    <div class="relative flex h-36 items-center px-16 large:h-44">
      <ReconnectingNotice />
      <span class="absolute top-8 right-16 z-1 large:top-0 large:flex">
        <RoomWishEntry wishes={room.wishes} />
      </span>
    </div>
    <SeatGrid room={room} />
    <RoomPublicScreen room={room} place={room.messages.place} class="mt-8 mb-10 min-h-0 flex-1 pr-76 pl-16" />
    <RoomBottomBar room={room} />
    <RoomSideEntries room={room} />
  </div>
)

/** Says that the connection is lost. It appears late, so that short breaks show nothing. */
const ReconnectingNotice = () =>
  find('ImManager').isConnected.value ? null : (
    <span
      class="animate-[appearing_200ms_800ms_both] rounded-12 bg-black/30 px-12 py-4 text-12 text-white/80"
      role="status"
    >
      {tr('正在重新连接...')}
    </span>
  )
