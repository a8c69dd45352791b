import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { openDialog } from '../../ui/open'
import { canShowRatingPrompt, recordRatingPromptShown } from './ratingDays'

/** What someone did who may like the app. */
type Occasion = '有过充值' | '放飞3个热气球' | '完善个性签名' | '发布动态' | '点赞动态' | '关注用户'

/** Asks what the person thinks of the app, rarely, and only while the server wants to know. Settles when it is over. */
export async function maybeShowRatingPrompt(occasion: Occasion) {
  const config = find('UserStore').myConfig.peek()
  if (!config?.showGradePop || config.isRwv || !canShowRatingPrompt()) return
  recordRatingPromptShown()
  trackEvent('comments_guide_show', { enter_type: occasion })
  await openDialog('app_review_custom_dialog', () => import('./RatingDialog'), undefined, { isDismissible: false })
}
