import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { showIntimacyHelpDialog } from '../../relation/intimacy/showIntimacyHelpDialog'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'

/** Says that photos can be sent from intimacy level 1 on, and offers to explain how to get there. */
export async function showIntimacyImageAlert() {
  trackEvent('relation_level_pic_show')
  const wantsHelp = await showConfirmDialog('intimacy_alert', {
    message: tr('亲密等级达到1级（亲密值≥20）就可以发图片啦，先继续多聊聊嘛'),
    messageAlign: 'start',
    cancelText: tr('好的'),
    confirmText: tr('如何升级'),
  })
  if (wantsHelp === undefined) return
  trackEvent('relation_level_pic_click', { click_content: wantsHelp ? '如何升级' : '好的' })
  if (wantsHelp) void showIntimacyHelpDialog()
}
