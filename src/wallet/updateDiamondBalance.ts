import type { DatedAnswer } from '../core/serverValue'
import { find } from '../core/services'
import { debounce } from '../core/throttle'
import { tellOtherTabs } from '../core/upToDate'
import { noteBalance, refreshDiamondBalance } from './refreshDiamondBalance'

const QUIET_MS = 3000

/**
 * Call it when diamonds were spent or won. A balance from the answer shows at once. Without one, if it is 0, or if
 * another was told since the question, the server is asked once there was no further call for three seconds.
 */
export function updateDiamondBalance(answer: DatedAnswer<number> | null = null) {
  tellOtherTabs('balance')
  const { diamonds } = find('UserStore')
  const balance = answer && !diamonds.isNewerThan(answer) ? answer.data : null
  if (balance !== null) {
    diamonds.change(balance)
    noteBalance()
  }
  if (!balance)
    debounce('refreshBalance', QUIET_MS, () => {
      if (find('UserStore').isLoggedIn) void refreshDiamondBalance()
    })
}
