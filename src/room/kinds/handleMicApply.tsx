/*
 * Tells the applicant how their request for a seat was answered, in a local message that names who
 * answered; for everybody else nothing happens. A refusal also ends the application, while consent
 * leaves it standing for the time being.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { ApplicationAnswer } from '../../models/roomKinds'
import type { DrawRow } from '../messages/ScreenRow'
import { NameSpan, ScreenRowBox } from '../messages/screenRowParts'
import { roomMessage } from './roomMessage'

const AnswerLine: DrawRow<ApplicationAnswer> = ({ data: { adminUser, agree } }) => (
  <ScreenRowBox class="rounded-12!">
    <NameSpan user={adminUser} /> {agree ? tr('同意了你的上麦申请') : tr('拒绝了你的上麦申请')}
  </ScreenRowBox>
)

export const handleMicApply = roomMessage('handle_mic_apply', {
  apply(room, answer) {
    if (answer.applyUser.userId !== find('UserStore').userId) return
    // Who may sit waits until they do: that may be told later.
    if (!answer.agree) room.seats.endApplication()
    room.messages.addLocalMessage(AnswerLine, answer)
  },
})
