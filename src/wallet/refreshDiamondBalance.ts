import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'
import { listenForDiamonds } from './diamonds'

/** Asks how many diamonds are left. */
export async function refreshDiamondBalance() {
  const hear = listenForDiamonds()
  const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
  if (answer.data) hear(answer.data.diamondBalance)
  return answer
}
