import { find } from '../core/services'
import { debounce } from '../core/throttle'
import { tellOtherTabs } from '../core/upToDate'
import { listenForDiamonds, refreshDiamondBalance } from './refreshDiamondBalance'

const QUIET_MS = 3000

/**
 * Diamonds were spent or won. A balance that came with the answer shows at once; without one, and for one that reads as
 * none, the server is asked when all is quiet again.
 */
export function updateDiamondBalance(balance: number | null = null) {
  tellOtherTabs('balance')
  if (balance !== null) listenForDiamonds()(balance)
  if (!balance)
    debounce('refreshBalance', QUIET_MS, () => void (find('UserStore').isLoggedIn && refreshDiamondBalance()))
}
