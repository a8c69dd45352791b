import { onceReconnected } from '../core/onceReconnected'
import { find } from '../core/services'
import { WalletBalance } from '../models/payment'
import { AppRequest } from '../net/AppRequest'
import { listenForDiamonds } from './diamonds'

/** Asks how many diamonds are left; without a network, again once there is one: they may have been paid for. */
export async function refreshDiamondBalance() {
  const hear = listenForDiamonds()
  const answer = await AppRequest.get('/api/v1/wallet/balance', { as: WalletBalance })
  if (answer.data) hear(answer.data.diamondBalance)
  else void onceReconnected(() => hear.isAwaited() && refreshDiamondBalance())
  return answer
}

/** For who needs it and may be the first: a link can open any page. */
export async function knowDiamondBalance() {
  if (find('UserStore').diamonds.peek() === null) await refreshDiamondBalance()
}
