/*
 * Shows an invitation to take a seat, with the manager's picture and name and one button to
 * accept. Accepting asks the seat service for the offered seat, then tracks the event and closes
 * the sheet, or shows the error. Apart from that answer, the controller watches the room's seats
 * and closes as soon as the person has one.
 */
import type { Layer } from '../../core/layers'
import { isRouteOnStack } from '../../core/navigation'
import { computed } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { throttle } from '../../core/throttle'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import type { RoomUser } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import { openSheet } from '../../ui/layers/open'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { roomProperties } from '../roomProperties'

const AGAIN_MS = 1500

type Input = { room: RoomController; admin: RoomUser }

/** Closes once the person sits, whoever has let them. */
class SeatInvitation extends RoomSheetController<Input> {
  constructor(sheet: Layer<Input>) {
    super(sheet)
    const isSeated = computed(() => this.room.seats.mySeat !== null)
    this.own(whenTrue(isSeated, () => sheet.close()))
  }

  accept = () => void throttle('agree_invite_up_mic', AGAIN_MS, () => void this.sitDown())

  private async sitDown() {
    // `acceptInvitation` shows no error and tracks nothing itself, unlike `takeMic`, so both are
    // done here.
    const { isSuccess, errorMessage } = await this.room.seats.acceptInvitation()
    if (isSuccess) {
      const room = roomProperties(this.room.state.info.peek())
      trackEvent('voice_chat_room_mic_take', { ...room, mic_take_type: '被动上麦' })
      // The room's news of the seat can come before this answer, and then the watcher from the
      // constructor has closed the sheet already. For the same reason an error is kept back once
      // it is closed: the person may sit in spite of it.
      this.sheet.close()
    } else if (!this.isClosed) showToast(errorMessage)
  }
}

const seatInvitation = atHand(
  screen(
    (sheet: SeatInvitation['sheet']) => new SeatInvitation(sheet),
    (invitation) => <MicInviteDialog invitation={invitation} />,
  ),
)

const NAME = '/room_mic_invite_sheet'

/** Shows that a manager invites the person to take a seat. One sheet answers all who do. */
export const showMicInviteSheet = async (room: RoomController, admin: RoomUser) => {
  // While the sheet is open a further invitation changes nothing: it goes on showing the first
  // manager. Accepting sends only the room's id, so it doesn't matter whose name is shown.
  if (!isRouteOnStack(NAME)) await openSheet(NAME, seatInvitation, { room, admin }, { barrierOpacity: 0 })
}

const MicInviteDialog = ({ invitation }: { invitation: SeatInvitation }) => {
  const { admin } = invitation.sheet.arguments
  return (
    <section class="mx-16 mb-60 flex h-80 items-center gap-12 rounded-20 bg-[#2d2239]/95 px-16 shadow-[0_8px_32px_#0008] ring-1 ring-white/10 blur-behind-8">
      <UserAvatar user={admin} size={48} onTap={null} />
      <p class="min-w-0 flex-1 text-12 text-white/60">
        <b dir="auto" class="block truncate text-16 font-semibold text-white">
          {admin.nickname}
        </b>{' '}
        {tr('邀请你上麦聊天')}
      </p>
      <AppButton class="h-36 min-w-72 rounded-18 bg-accent px-16 text-14 font-medium" onTap={invitation.accept}>
        {tr('上麦')}
      </AppButton>
    </section>
  )
}
