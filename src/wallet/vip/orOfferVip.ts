import { find } from '../../core/services'
import type { ApiResponse } from '../../net/ApiResponse'
import { showVipBuySheet } from './showVipBuySheet'

/**
 * Passes an answer on. Where it tells of a day's limit, a membership is offered once the words for it are on the
 * screen; members have reached a limit of their own, and are offered nothing.
 */
export async function orOfferVip<T>(asked: Promise<ApiResponse<T>>, limit: number, scene: string) {
  const answer = await asked
  const { session, mineInfo } = find('UserStore')
  if (answer.code === limit && !mineInfo.peek()?.isVipActive)
    setTimeout(() => void (session?.isClosed || showVipBuySheet(scene)))
  return answer
}
