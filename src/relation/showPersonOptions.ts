import { reportRoute } from '../account/feedback/reportRoute'
import { navigateTo } from '../core/navigation'
import { showMoreOptionsSheet } from '../ui/layers/showMoreOptionsSheet'
import { failureText } from '../ui/runAction'
import { showToast } from '../ui/toast'
import { changeBlocked } from './changeBlocked'

interface Person {
  userId: number
  /** Missing while their record is not known: then they can only be reported. */
  isBlack?: boolean | null
}

/** Opens a menu to report somebody, and to block or unblock them. */
export function showPersonOptions({ userId, isBlack }: Person, onAnswer?: () => void) {
  async function toggle(isBlack: boolean) {
    const answer = await changeBlocked(userId, isBlack)
    onAnswer?.()
    // The sheet itself tells whether blocking worked.
    if (!answer.isSuccess && !isBlack) showToast(failureText(answer, '移出黑名单失败'))
    return answer
  }
  return showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('user', userId)),
    isBlocked: isBlack ?? false,
    onBlockToggle: isBlack === undefined ? undefined : toggle,
  })
}
