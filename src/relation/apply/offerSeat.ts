import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import type { SeatQuote } from '../../models/intimacy'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { orOfferTopup } from '../../wallet/orOffer'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import { buyRelationSeat, fetchSeatBuyCheck } from './applyApi'

const trackClick = (content: string) => () => trackEvent('relation_unlock_page_click', { click_content: content })

interface Context {
  enterType: string
  topUpScene: string
  thanks: AppText
}

/** Offers one more seat for diamonds. Tells whether it was bought. */
async function offerSeat(userId: number, quote: SeatQuote, context: Context): Promise<boolean> {
  const { enterType, topUpScene, thanks } = context
  trackEvent('relation_unlock_page', { enter_type: enterType })
  const isWanted = await showConfirmDialog('relation_unlock_site_dialog', {
    title: tr('解锁亲密关系位'),
    message: tr('您没有更多亲密关系位啦，如需建立第%1个亲密关系需要花费%2钻石解锁新的关系位哦~')
      .replace('%1', String(quote.nextSeatCnt))
      .replace('%2', String(quote.costDiamond)),
    confirmText: tr('立即解锁'),
    cancelText: tr('下次再说'),
    onConfirm: trackClick('立即解锁'),
    onCancel: trackClick('下次再说'),
  })
  if (!isWanted) return false
  // Another phone of theirs may have bought this one: the next costs more.
  const now = await runAction(null, () => fetchSeatBuyCheck(userId), '解锁失败')
  if (!now?.data) return false
  if (now.data.costDiamond > quote.costDiamond) return offerSeat(userId, now.data, context)
  const answer = await runAction(null, () => orOfferTopup(buyRelationSeat(), topUpScene), '解锁失败')
  if (!answer) return false
  updateDiamondBalance(answer)
  showToast(tr(thanks))
  return true
}

/** For somebody who wants to apply for a relation, and has no free seat for it. */
export const offerSeatForApplication = (userId: number, quote: SeatQuote) =>
  offerSeat(userId, quote, {
    enterType: '亲密关系申请',
    topUpScene: '解锁亲密关系席位',
    thanks: '恭喜你成功解锁了新的亲密关系位',
  })

/** For the locked seat on the person's own page. */
export async function unlockSeat(userId: number): Promise<boolean> {
  trackEvent('relation_unlock_click')
  const quote = await runAction(null, () => fetchSeatBuyCheck(userId), '解锁失败')
  if (!quote?.data) return false
  return offerSeat(userId, quote.data, { enterType: '我的页面', topUpScene: '解锁亲密关系', thanks: '解锁成功' })
}
