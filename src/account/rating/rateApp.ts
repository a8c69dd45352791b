import { type ChannelName, deviceConstants, distributionChannelName } from '../../core/device'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppRequest } from '../../net/AppRequest'
import { whenDone } from '../../net/whenDone'
import { openOtherApp } from '../../platform/openOutside'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalanceInAllTabs } from '../../wallet/refreshDiamondBalance'

const reviewLinks: Partial<Record<ChannelName, (app: string) => string>> = {
  vivo: (app) => `vivomarket://details?id=${app}&th_name=need_comment`,
  oppo: (app) => `oaps://mk/developer/comment?pkg=${app}`,
  huawei: (app) => `appmarket://details?id=${app}`,
  xiaomi: (app) => `mimarket://details?id=${app}`,
  honor: (app) => `appmarket://details?id=${app}`,
}

/** Rates the app. From then on no dialog asks for it. */
export function postGrade(score: number, content?: string) {
  const request = AppRequest.post('/api/v1/common/grade', {
    data: { score, ...(content !== undefined && { content }) },
    countsOnce: '打分',
  })
  return whenDone(request, endRatingPrompts)
}

const endRatingPrompts = () => find('UserStore').myConfig.change({ showGradePop: false })

/** Sends five stars, and opens the page for reviews in the store that the app came from. */
export function rateFiveStars() {
  trackEvent('comments_guide_5star_click')
  endRatingPrompts()
  void whenDone(postGrade(5), refreshDiamondBalanceInAllTabs) // the server thanks with some
  const linkFor = reviewLinks[distributionChannelName()]
  if (linkFor) openOtherApp(linkFor(deviceConstants()?.packageName ?? ''))
  else showToast(tr('当前渠道不支持评价'))
}
