import { oncePerLogin } from '../core/oncePerLogin'
import { find } from '../core/services'
import { setAnalyticsUserProperties } from '../core/tracking'
import { tellOtherTabs, upToDate } from '../core/upToDate'
import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'

const ownBalance = oncePerLogin((session) =>
  session.keep(
    upToDate(
      async () => {
        const setBalance = beginBalanceUpdate()
        const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
        if (answer.data) setBalance(answer.data.diamondBalance)
        return answer
      },
      { on: ['balance'] },
    ),
  ),
)

/**
 * Call it before a request whose answer has the balance, and the function that it returns with that balance. If a newer
 * request has begun meanwhile, the balance is dropped as outdated.
 */
export function beginBalanceUpdate() {
  const { session, diamonds } = find('UserStore')
  const fresh = session?.startJob('diamonds') ?? (() => false)
  return (balance: number) => {
    if (!fresh()) return
    diamonds.value = balance
    // Counts as a load: from now on the balance is kept up to date.
    void ownBalance().note(Promise.resolve())
    setAnalyticsUserProperties({ current_gold: balance })
  }
}

/** Asks the server for the balance. */
export const refreshDiamondBalance = () => ownBalance()()

/** Call it when the person has earned diamonds: the other tabs of this device ask for the balance as well. */
export function refreshDiamondBalanceInAllTabs() {
  tellOtherTabs('balance')
  if (find('UserStore').isLoggedIn) void refreshDiamondBalance()
}

/** Loads the balance unless it is known: a link can open any page first. */
export async function ensureDiamondBalance() {
  if (find('UserStore').diamonds.peek() === null) await refreshDiamondBalance()
}
