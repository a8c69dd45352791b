import { reportRoute } from '../account/feedback/reportRoute'
import { navigateTo } from '../core/navigation'
import { tr } from '../core/translations'
import { showMoreOptionsSheet } from '../ui/layers/showMoreOptionsSheet'
import { showToast } from '../ui/toast'
import { changeBlocked } from './changeBlocked'

interface Somebody {
  userId: number
  isBlack?: boolean | null
}

/** What one can do against somebody: report them, block them, or no longer. */
export const showPersonOptions = ({ userId, isBlack }: Somebody, onAnswer?: () => void) =>
  showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('user', userId)),
    isBlocked: isBlack ?? false,
    async onBlockToggle(isBlack) {
      const isDone = await changeBlocked(userId, isBlack)
      onAnswer?.()
      // The sheet itself tells how blocking went.
      if (!isDone && !isBlack) showToast(tr('移出黑名单失败'))
      return isDone
    },
  })
