import { ofLogin } from '../core/ofLogin'
import { find } from '../core/services'
import { setAnalyticsUserProperties } from '../core/tracking'
import { tellOtherTabs, upToDate } from '../core/upToDate'
import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'

const ownBalance = ofLogin((session) =>
  session.keep(
    upToDate(
      async () => {
        const hear = listenForDiamonds()
        const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
        if (answer.data) hear(answer.data.diamondBalance)
        return answer
      },
      { on: ['balance'] },
    ),
  ),
)

/**
 * Call it before a request whose answer tells how many diamonds there are, and what it gives with that number. Older
 * news than another answer's, or than a payment's, is dropped.
 */
export function listenForDiamonds() {
  const { session, diamonds } = find('UserStore')
  const fresh = session?.round('diamonds') ?? (() => false)
  return (balance: number) => {
    if (!fresh()) return
    diamonds.value = balance
    // From now on it is shown, and kept up to date.
    void ownBalance().note(Promise.resolve())
    setAnalyticsUserProperties({ current_gold: balance })
  }
}

/** Asks how many diamonds are left. */
export const refreshDiamondBalance = () => ownBalance()()

/** The person has earned some: the other tabs of this device ask as well. */
export function renewDiamondBalance() {
  tellOtherTabs('balance')
  if (find('UserStore').isLoggedIn) void refreshDiamondBalance()
}

/** For who needs it and may be the first: a link can open any page. */
export async function knowDiamondBalance() {
  if (find('UserStore').diamonds.peek() === null) await refreshDiamondBalance()
}
