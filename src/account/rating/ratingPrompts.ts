import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { openDialog } from '../../ui/layers/open'
import { ensureDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { canShowRatingPrompt, recordRatingPromptShown } from './ratingDays'

/** Asks what the person thinks of the app, where it is due. Resolves when the dialog has closed. */
export async function maybeShowRatingPrompt(occasion: Occasion) {
  if (!isRatingDue()) return
  recordRatingPromptShown()
  trackEvent('comments_guide_show', { enter_type: occasion })
  // Somebody may write a suggestion there as a room ends.
  const behaviour = { isDismissible: false, outlivesPage: true }
  await openDialog('app_review_custom_dialog', () => import('./RatingDialog'), undefined, behaviour)
}

/** What someone did who may like the app. */
type Occasion = '有过充值' | '放飞3个热气球' | '完善个性签名' | '发布动态' | '点赞动态' | '关注用户'

/** Rarely, and only while the server asks for ratings. */
function isRatingDue() {
  const config = find('UserStore').myConfig.peek()
  return config?.showGradePop && !config.isRwv && canShowRatingPrompt()
}

/** For `LaunchDialogQueue`: asks members, and who has diamonds, for a rating when the app starts. */
export const ratingReminder = {
  id: 'app_review_custom_dialog',
  async prepare() {
    const user = find('UserStore')
    await user.session?.postLogin.done
    if (!isRatingDue()) return null
    await ensureDiamondBalance()
    return async () => {
      const hasPaid = user.mineInfo.peek()?.vip?.isVip === 1 || (user.diamonds.peek() ?? 0) > 0
      if (hasPaid) await maybeShowRatingPrompt('有过充值')
    }
  },
}

/** Explains why a rating helps, and leads to it. Opened by a link. */
export const showRatingIntroDialog = () =>
  openDialog('app_review_mission_dialog', () => import('./RatingIntroDialog'), undefined)
