import { BackButton } from '../../ui/AppNavBar'
import type { RoomController } from '../RoomController'

export const RoomTopBar = ({ room }: { room: RoomController }) => {
  const { value: info } = room.state.info
  return (
    <header class="flex h-44 items-center gap-4 pl-6 pr-16">
      <BackButton />
      <div class="min-w-0">
        <h1 class="truncate text-14 font-semibold">{info?.title}</h1>
        <p class="font-number text-10 text-white/60">ID {info?.publicId}</p>
      </div>
    </header>
  )
}
