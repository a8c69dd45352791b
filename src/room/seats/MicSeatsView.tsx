/*
 * Draws one seat as a single button, for the grid and for the small row. A seat with a user shows
 * avatar and name, and a tap opens that person's sheet; one without shows the invitation, and a
 * tap asks `room.seats` for it. Over the face lie a spinner while `takenSeat` equals this
 * position, a shine while the person talks, and the muted mark. Until `seated` is set the button
 * is invisible but keeps its space.
 */
import type { ReadonlySignal } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { ShineSweepEffect } from '../../ui/ShineSweepEffect'
import { Spinner } from '../../ui/Spinner'
import { showRoomPersonalSheet } from '../people/RoomUserCard'
import type { RoomController } from '../RoomController'
import { CharmValueTag } from './CharmValueTag'
import type { MicSeat } from './MicSeat'

interface Props {
  room: RoomController
  /**
   * The signal itself is handed down, and its value is read only in this component's parameters:
   * the grid and the row never look inside a seat.
   */
  seat: ReadonlySignal<MicSeat>
  /** Without frame and charm, for a room that plays a game. */
  isSmall?: boolean
}

/** One seat: who sits there, and whether they talk. An empty one invites to sit down. */
export function MicSeatsView({ room, seat: { value: seat }, isSmall = false }: Props) {
  // In pixels, for the face and its box alike; the spinner takes half, so 18 or 28.
  const size = isSmall ? 36 : 56
  const { user, position, isTalking } = seat
  // Without a network the others don't know yet that one has muted oneself.
  const isOwn = user?.userId === find('UserStore').userId
  // Any one of the three is enough for the mark. The local `audio` state counts on one's own seat
  // alone, or muting oneself would mark everybody.
  const isMuted = seat.isMuted || seat.isRecording || (isOwn && room.audio.isMuted.value)
  // Positions count from 0, the shown numbers from 1: position 4 reads 5. `takenSeat` is compared
  // with the position, not with this number.
  const number = position + 1
  // Passes this very seat to `takeMic`, while `SeatButton` calls it without one.
  const answer = () => (user ? showRoomPersonalSheet(room, user.userId) : room.seats.takeMic(seat))
  return (
    <AppButton
      class={`flex flex-col items-center ${room.state.seated.value ? '' : 'invisible'} ${isSmall ? 'w-48 shrink-0' : 'w-56'} ${isTalking ? 'is-talking' : ''}`}
      onTap={answer}
      takesOneTap // the second one was meant for the empty seat, and not for one's own card
    >
      {/* Read out first, seen below the face. */}
      <span
        class={`order-1 flex h-16 w-max items-center gap-2 ${isSmall ? 'mt-4 max-w-60 text-10' : 'mt-7 max-w-[min(80px,21cqw)] text-11'} ${user ? 'text-white' : 'text-white/60'}`}
      >
        <span
          class={`grid shrink-0 place-items-center rounded-full bg-[#743933]/20 font-number leading-none font-medium ${isSmall ? 'size-11 text-9' : 'size-12 text-10'}`}
        >
          {number}
        </span>
        {user ? (
          <Nickname isOneLine name={user.nickname} isVip={user.isVip === 1} />
        ) : (
          <span class="truncate large:sr-only">{tr('点击上麦')}</span>
        )}
        {isTalking && <span class="sr-only"> {tr('正在说话')}</span>}
      </span>
      <span class="relative block" style={{ width: `${size}px`, height: `${size}px` }}>
        {user ? (
          <UserAvatar user={user} frameId={isSmall ? 0 : user.avatarFrameId} size={size} onTap={null} />
        ) : (
          <AppImage source="assets/images/room/mic_empty.png" width={size} height={size} />
        )}
        {room.state.takenSeat.value === position && (
          <span class="absolute inset-0 grid place-items-center rounded-full bg-black/40">
            <Spinner size={size / 2} isLate />
          </span>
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
            width={isSmall ? 14 : 20}
            height={isSmall ? 14 : 20}
            alt={tr('已静音')}
          />
        )}
      </span>
      {!isSmall && <CharmValueTag value={user?.charmValue ?? 0} />}
    </AppButton>
  )
}
