import { reportRoute } from '../account/feedback/reportRoute'
import { navigateTo } from '../core/navigation'
import { tr } from '../core/translations'
import { showMoreOptionsSheet } from '../ui/layers/showMoreOptionsSheet'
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
      const isDone = await changeBlocked(userId, isBlack)
      onAnswer?.()
      // The sheet itself tells whether blocking worked.
      if (!isDone && !isBlack) showToast(tr('移出黑名单失败'))
      return isDone
    },
  })
