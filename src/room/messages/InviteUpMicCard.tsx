/*
 * Draws a row that offers to invite somebody to a seat, and carries out the invitation. After a
 * success the row's data is replaced in the room's messages, which redraws the button as done and
 * without a tap action.
 */
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RoomUser } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import type { RoomController } from '../RoomController'
import type { DrawRow } from './ScreenRow'
import { SenderHeader } from './SenderHeader'
import { ScreenRowBox } from './screenRowParts'

interface Offer {
  user: RoomUser
  isInvited: boolean
}

/** A row that suggests inviting somebody to take a seat. */
export const InviteUpMicCard: DrawRow<Offer> = ({ room, data: { user, isInvited } }) => (
  <SenderHeader room={room} user={user}>
    <ScreenRowBox class="flex flex-col items-center gap-8">
      {tr('快邀请我上麦，一起聊天吧')}
      <AppButton
        class={`h-24 rounded-12 px-16 text-12 font-semibold ${isInvited ? 'bg-accent/50 text-white/50' : 'bg-accent'}`}
        onTap={isInvited ? null : () => invite(room, user.userId)}
      >
        {isInvited ? tr('已邀请') : tr('邀请上麦')}
      </AppButton>
    </ScreenRowBox>
  </SenderHeader>
)

async function invite(room: RoomController, userId: number) {
  trackEvent('audio_chat_room_invite_to_mic_click')
  // The room may have been left while the answer was on its way, and its rows are then no longer
  // touched. A failed invitation leaves the button as it was, so it can be tapped again.
  if (!(await room.seats.inviteToMic(userId)) || room.isClosed) return
  // Marks every offer for this person, not just the tapped one. Other offers are returned
  // unchanged.
  room.messages.changeRows(InviteUpMicCard, (offer) =>
    offer.user.userId === userId ? { ...offer, isInvited: true } : offer,
  )
}
