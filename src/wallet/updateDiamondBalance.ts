import { find } from '../core/services'
import { debounce } from '../core/throttle'
import { tellOtherTabs } from '../core/upToDate'
import { noteBalance, refreshDiamondBalance } from './refreshDiamondBalance'

const QUIET_MS = 3000

/**
 * Call it when diamonds were spent or won. A balance from the answer shows at once. Without one, or if it is 0, the
 * server is asked once there was no further call for three seconds.
 */
export function updateDiamondBalance(balance: number | null = null) {
  tellOtherTabs('balance')
  if (balance !== null) {
    find('UserStore').diamonds.change(balance)
    noteBalance()
  }
  if (!balance)
    debounce('refreshBalance', QUIET_MS, () => void (find('UserStore').isLoggedIn && refreshDiamondBalance()))
}
