import { find } from '../core/services'
import { TOO_FEW_DIAMONDS } from '../models/payment'
import type { ApiResponse } from '../net/ApiResponse'
import { serverNow } from '../platform/serverClock'
import { showTopupSheet } from './topup/showTopupSheet'
import { showVipBuySheet } from './vip/showVipBuySheet'

/** Opens the sheet to buy diamonds if the request failed for want of them. `scene` is for the statistics. */
export const orOfferTopup = <T>(request: Promise<ApiResponse<T>>, scene = '') =>
  offerOnFailure(TOO_FEW_DIAMONDS, request, () => showTopupSheet(scene))

/**
 * Passes the answer of a request on. If it failed with this code, an offer follows once the caller has said why.
 */
async function offerOnFailure<T>(code: number, request: Promise<ApiResponse<T>>, offer: () => unknown) {
  const answer = await request
  const { session } = find('UserStore')
  if (answer.code === code)
    setTimeout(() => {
      if (!session?.isClosed) offer()
    })
  return answer
}

export const hasMembership = () => find('UserStore').mineInfo.peek()?.isVipActive(serverNow()) ?? false

/** Offers a membership if the request failed at a day's limit. Members have higher limits, and are offered nothing. */
export const orOfferVip = <T>(request: Promise<ApiResponse<T>>, limit: number, scene: string) =>
  offerOnFailure(limit, request, () => hasMembership() || showVipBuySheet(scene))
