import { find } from '../core/services'
import { setAnalyticsUserProperties } from '../core/tracking'
import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'

/** Asks how many diamonds are left. */
export async function refreshDiamondBalance() {
  const { session, diamonds } = find('UserStore')
  const fresh = session?.round('diamonds')
  const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
  if (answer.data && fresh?.()) {
    diamonds.value = answer.data.diamondBalance
    setAnalyticsUserProperties({ current_gold: diamonds.value })
  }
  return answer
}
