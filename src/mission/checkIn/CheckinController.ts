import { Controller } from '../../core/Controller'
import { trackEvent } from '../../core/tracking'
import type { SigningModel } from '../../models/mission'
import { loadable } from '../../net/loadable'
import { runPaidAction } from '../../ui/runAction'
import { refreshDiamondBalanceInAllTabs } from '../../wallet/refreshDiamondBalance'
import { checkIn, fetchCheckinInfo } from '../missionApi'

/** The week of check-ins, and today's: for the dialog at the first start of a day, and for the mission centre. */
export class CheckinController extends Controller {
  /** Asked again whenever it is seen: another day may have begun, or another device has checked in. */
  readonly info = this.own(loadable(fetchCheckinInfo, { known: this.known, isDaily: true }))

  /** `known` shows until the server has answered: the person may have checked in since. */
  constructor(private known: SigningModel | null = null) {
    super()
    void this.info.load()
  }

  /** Resolves to the diamonds received, or to null if it failed. */
  checkIn = async (): Promise<number | null> => {
    trackEvent('signin_click')
    const answer = await runPaidAction(this, checkIn, '签到失败')
    // After a failure too: another device may have checked in before.
    void this.info.load()
    refreshDiamondBalanceInAllTabs()
    return answer && (answer.data ?? 0)
  }
}
