import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { ApplicationAnswer } from '../../models/roomKinds'
import { LineBox, NameSpan } from '../messages/parts'
import type { DrawLine } from '../messages/RoomLine'
import { roomMessage } from './roomMessage'

const AnswerLine: DrawLine<ApplicationAnswer> = ({ data: { adminUser, agree } }) => (
  <LineBox class="rounded-12!">
    <NameSpan user={adminUser} /> {agree ? tr('同意了你的上麦申请') : tr('拒绝了你的上麦申请')}
  </LineBox>
)

export const handleMicApply = roomMessage('handle_mic_apply', {
  apply(room, answer) {
    if (answer.applyUser.userId !== find('UserStore').userId) return
    room.seats.endApplication()
    room.messages.addLocalMessage(AnswerLine, answer)
  },
})
