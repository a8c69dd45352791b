import type { ReadonlySignal } from '../../core/reactive'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { ShineSweepEffect } from '../../ui/ShineSweepEffect'
import { showRoomPersonalSheet } from '../people/RoomUserCard'
import type { RoomController } from '../RoomController'
import { CharmValueTag } from './CharmValueTag'
import type { MicSeat } from './MicSeat'

interface Props {
  room: RoomController
  seat: ReadonlySignal<MicSeat>
}

const SIZE = 56

/** One seat: who sits there, and whether they talk. An empty one invites to sit down. */
export function MicSeatsView({ room, seat: { value: seat } }: Props) {
  const { user, position, isTalking, isMuted } = seat
  const number = position + 1
  return (
    <AppButton
      class={`flex w-56 flex-col items-center ${isTalking ? 'is-talking' : ''}`}
      label={user ? `${number} ${user.nickname}` : `${number} ${tr('点击上麦')}`}
      onTap={() => (user ? showRoomPersonalSheet(room, user.userId) : room.seats.takeMic(seat))}
    >
      <span class="relative block size-56">
        {user ? (
          <UserAvatar user={user} frameId={user.avatarFrameId} size={SIZE} onTap={null} />
        ) : (
          <AppImage source="assets/images/room/mic_empty.png" width={SIZE} height={SIZE} />
        )}
        {isTalking && (
          <span class="absolute inset-0">
            <ShineSweepEffect class="size-full rounded-full ring-2 ring-white/70" isRepeated children={null} />
          </span>
        )}
        {isMuted && (
          <AppImage
            class="absolute right-0 bottom-0"
            source="assets/images/room/mic_mute.png"
            width={20}
            height={20}
            alt={tr('已静音')}
          />
        )}
      </span>
      <span
        class={`mt-7 flex h-16 w-max max-w-[min(80px,21cqw)] items-center gap-2 text-11 ${user ? 'text-white' : 'text-white/60'}`}
      >
        <span class="grid size-12 shrink-0 place-items-center rounded-full bg-[#743933]/20 font-number text-10 leading-none font-medium">
          {number}
        </span>
        {user ? (
          <Nickname class="truncate" name={user.nickname} isVip={user.isVip === 1} />
        ) : (
          <span class="truncate">{tr('点击上麦')}</span>
        )}
      </span>
      <CharmValueTag value={user?.charmValue ?? 0} />
    </AppButton>
  )
}
