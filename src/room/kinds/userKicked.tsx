/*
 * Splits a kick by who reads it. The person hit leaves the room and gets a toast, while others
 * with manager rights get a row on the public screen, and only for a kick that is limited in time.
 * That row is added locally, since the kind itself has no `Row` that would show it to everybody.
 */
import type { ComponentChildren } from 'preact'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { type KickedUser, KickKind } from '../../models/roomKinds'
import { openPerson } from '../../ui/people/openPerson'
import { showToast } from '../../ui/toast'
import { banText } from '../banText'
import { formatDurationMinutes } from '../formatDurationMinutes'
import type { DrawRow } from '../messages/ScreenRow'
import { NameSpan, ScreenRowBox } from '../messages/screenRowParts'
import { showRoomPersonalSheet } from '../people/RoomUserCard'
import { roomMessage } from './roomMessage'

/** The person who was kicked out leaves the room, and reads why wherever they are in the app. */
export const userKicked = roomMessage('user_kicked', {
  apply(room, about) {
    const { roomId, type, user, minutes } = about
    if (roomId !== room.id) return
    const isMe = user.userId === find('UserStore').userId
    if (isMe && type === KickKind.forGood) {
      find('RoomManager').leaveRoom('被拉黑')
      showToast(tr('你已被踢出房间'))
    } else if (isMe && type === KickKind.forTime) {
      find('RoomManager').leaveRoom('被踢出')
      showToast(banText(minutes))
    } else if (type === KickKind.forTime && room.state.hasManagerRights.peek()) {
      // `KickOutLine` is declared further down, which works because it is read only when a message
      // arrives.
      room.messages.addLocalMessage(KickOutLine, about)
    }
  },
})

/** Tells managers who kicked out whom. */
const KickOutLine: DrawRow<KickedUser> = ({ room, data: { user, operator, minutes } }) => {
  // An operator who is still in the room opens as a room sheet, anybody else as a general profile.
  const isHere = room.state.members.peek().has(operator.userId)
  const showOperator = () =>
    isHere ? showRoomPersonalSheet(room, operator.userId) : openPerson(operator.userId, SCENE)
  // The keys are the placeholders of the translated sentence, so a translation may put them in any
  // order but has to keep the signs.
  const parts: Readonly<Record<string, ComponentChildren>> = {
    '#': <NameSpan user={user} onTap={() => openPerson(user.userId, SCENE)} />,
    '@': <NameSpan user={operator} onTap={showOperator} />,
    '%': formatDurationMinutes(minutes),
  }
  // The group in the pattern keeps the signs in the result: "# 被 @ 踢出房间 %" gives "", "#", " 被 ",
  // "@", " 踢出房间 ", "%", "". Pieces without an entry in `parts` are shown as they are.
  const words = tr('# 被 @ 踢出房间 %').split(/([#@%])/)
  return <ScreenRowBox>{words.map((word) => parts[word] ?? word)}</ScreenRowBox>
}

const SCENE = '语音房头像点击'
