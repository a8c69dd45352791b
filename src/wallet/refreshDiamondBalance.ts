import { ofLogin } from '../core/ofLogin'
import { find } from '../core/services'
import { tellOtherTabs, upToDate } from '../core/upToDate'
import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'
import { listenForDiamonds } from './diamonds'

const balance = ofLogin((session) =>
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

/** Asks how many diamonds are left. */
export const refreshDiamondBalance = () => balance()()

/** The person has earned some: the other tabs of this device ask as well. */
export function renewDiamondBalance() {
  tellOtherTabs('balance')
  if (find('UserStore').isLoggedIn) void refreshDiamondBalance()
}

/** For who needs it and may be the first: a link can open any page. */
export async function knowDiamondBalance() {
  if (find('UserStore').diamonds.peek() === null) await refreshDiamondBalance()
}
