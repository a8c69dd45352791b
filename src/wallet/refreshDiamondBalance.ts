import { oncePerLogin } from '../core/oncePerLogin'
import { find } from '../core/services'
import { setAnalyticsUserProperties } from '../core/tracking'
import { tellOtherTabs, upToDate } from '../core/upToDate'
import { WalletBalance } from '../models/payment'
import type { ApiResponse } from '../net/ApiResponse'
import { AppRequest } from '../net/AppRequest'

/** Asks the server for the balance. */
export const refreshDiamondBalance = () => ownBalance()()

const ownBalance = oncePerLogin((session) =>
  session.keep(
    upToDate(
      async () => {
        const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
        takeDiamondBalance(answer)
        return answer
      },
      { on: ['balance'] },
    ),
  ),
)

/** Call it with each answer that may tell the balance. If it does not, the server is asked. */
export function takeDiamondBalance(answer: ApiResponse<{ readonly diamondBalance: number | null }>) {
  if (!answer.data) return
  if (answer.data.diamondBalance === null) return void refreshDiamondBalance()
  find('UserStore').diamonds.take(answer.map(({ diamondBalance }) => diamondBalance))
  noteBalance()
}

/** Call it once the balance is known: from now on it is kept up to date, as after a load. */
export function noteBalance() {
  void ownBalance().note(Promise.resolve())
  setAnalyticsUserProperties({ current_gold: find('UserStore').diamonds.peek() })
}

/** Call it when the person has earned diamonds: the other tabs of this device ask for the balance as well. */
export function refreshDiamondBalanceInAllTabs() {
  tellOtherTabs('balance')
  if (find('UserStore').isLoggedIn) void refreshDiamondBalance()
}

/** Loads the balance unless it is known: a link can open any page first. */
export async function ensureDiamondBalance() {
  if (find('UserStore').diamonds.peek() === null) await refreshDiamondBalance()
}
