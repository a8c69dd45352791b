/*
 * Handles an arrival and draws its row, in which a tap on the name opens that person's sheet. The
 * person is put into the member list first, and what follows depends on whether it is oneself.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { AboutUser } from '../../models/roomKinds'
import { LevelBadge } from '../../ui/people/LevelBadge'
import type { DrawRow } from '../messages/ScreenRow'
import { NameSpan, ScreenRowBox } from '../messages/screenRowParts'
import { showRoomPersonalSheet } from '../people/RoomUserCard'
import { roomMessage } from './roomMessage'

const EnterLine: DrawRow<AboutUser> = ({ room, data: { user } }) => (
  <ScreenRowBox class="flex items-center gap-4">
    {user.level !== null && <LevelBadge level={user.level} height={22} />}
    <p>
      <b class="font-semibold">
        <NameSpan user={user} onTap={() => showRoomPersonalSheet(room, user.userId)} />
      </b>{' '}
      {tr('进入了房间')}
    </p>
  </ScreenRowBox>
)

export const roomEnter = roomMessage('room_enter', {
  apply(room, { user }) {
    room.state.addMember(user)
    // One's own arrival concerns the seats. For somebody else an invite suggestion is scheduled,
    // but only on the owner's device.
    if (user.userId === find('UserStore').userId) room.seats.onEnteredAnew()
    else if (room.state.isRoomOwner.peek()) room.inviteSuggestions.schedule(user)
  },
  Row: EnterLine,
})
