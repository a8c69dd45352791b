import { find } from '../core/services'
import { TOO_FEW_DIAMONDS } from '../models/payment'
import type { ApiResponse } from '../net/ApiResponse'
import { showTopupSheet } from './topup/showTopupSheet'
import { showVipBuySheet } from './vip/showVipBuySheet'

/**
 * Passes an answer on. Where it refuses for this reason, something is offered once the words for it are on the screen.
 */
async function offerOn<T>(reason: number, asked: Promise<ApiResponse<T>>, offer: () => unknown) {
  const answer = await asked
  const { session } = find('UserStore')
  if (answer.code === reason) setTimeout(() => void (session?.isClosed || offer()))
  return answer
}

/** Whoever has too few diamonds for something can buy some where they are. The scene tells the statistics. */
export const orOfferTopup = <T>(asked: Promise<ApiResponse<T>>, scene = '') =>
  offerOn(TOO_FEW_DIAMONDS, asked, () => showTopupSheet(scene))

/** A day's limit leads to a membership. Members have reached a limit of their own, and are offered nothing. */
export const orOfferVip = <T>(asked: Promise<ApiResponse<T>>, limit: number, scene: string) =>
  offerOn(limit, asked, () => find('UserStore').mineInfo.peek()?.isVipActive || showVipBuySheet(scene))
