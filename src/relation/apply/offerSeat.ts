import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { SeatQuote } from '../../models/intimacy'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { setDiamonds } from '../../wallet/diamonds'
import { buyRelationSeat, fetchSeatBuyCheck } from './applyApi'

const click = (content: string) => () => trackEvent('relation_unlock_page_click', { click_content: content })

/** Offers one more seat for diamonds. Says whether there is one now. */
export async function offerSeat(quote: SeatQuote, enterType: string, thanks: string): Promise<boolean> {
  trackEvent('relation_unlock_page', { enter_type: enterType })
  const isWanted = await showConfirmDialog('relation_unlock_site_dialog', {
    title: tr('解锁亲密关系位'),
    message: tr('您没有更多亲密关系位啦，如需建立第%1个亲密关系需要花费%2钻石解锁新的关系位哦~')
      .replace('%1', String(quote.nextSeatCnt))
      .replace('%2', String(quote.costDiamond)),
    confirmText: tr('立即解锁'),
    cancelText: tr('下次再说'),
    onConfirm: click('立即解锁'),
    onCancel: click('下次再说'),
  })
  if (!isWanted) return false
  const answer = await runAction(null, buyRelationSeat, '解锁失败')
  if (!answer) return false
  if (answer.data !== null) setDiamonds(answer.data)
  showToast(thanks)
  return true
}

/** One more seat on the own page. */
export async function unlockSeat(userId: number): Promise<boolean> {
  trackEvent('relation_unlock_click')
  const quote = await runAction(null, () => fetchSeatBuyCheck(userId), '解锁失败')
  return !!quote?.data && offerSeat(quote.data, '我的页面', tr('解锁成功'))
}
