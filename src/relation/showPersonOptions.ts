import { reportRoute } from '../account/feedback/reportRoute'
import { navigateTo } from '../core/navigation'
import { showMoreOptionsSheet } from '../ui/layers/showMoreOptionsSheet'
import { failureText } from '../ui/runAction'
import { showToast } from '../ui/toast'
import { changeBlocked } from './changeBlocked'

interface Person {
  userId: number
  isBlack?: boolean | null
}

/** Opens a menu to report somebody, and to block or unblock them. */
export const showPersonOptions = ({ userId, isBlack }: Person, onAnswer?: () => void) =>
  showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('user', userId)),
    isBlocked: isBlack ?? false,
    async onBlockToggle(isBlack) {
      const answer = await changeBlocked(userId, isBlack)
      onAnswer?.()
      // The sheet itself tells whether blocking worked.
      if (!answer.isSuccess && !isBlack) showToast(failureText(answer, '移出黑名单失败'))
      return answer
    },
  })
