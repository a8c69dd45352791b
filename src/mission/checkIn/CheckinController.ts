import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import type { SigningModel } from '../../models/mission'
import { runPaidAction } from '../../ui/runAction'
import { refreshDiamondBalanceInAllTabs } from '../../wallet/refreshDiamondBalance'
import { checkIn, fetchCheckinInfo } from '../missionApi'

/** The week of check-ins, and today's: for the dialog at the first start of a day, and for the mission centre. */
export class CheckinController extends Controller {
  readonly info = reactive<SigningModel | null>(null)

  /** `known` shows until the server has answered: the person may have checked in since. */
  constructor(known: SigningModel | null = null) {
    super()
    this.info.value = known
    void this.load()
  }

  /** Asked again whenever it is seen: another day may have begun, or another device has checked in. */
  private readonly load = this.own(
    upToDate(fetchCheckinInfo, {
      show: ({ data }) => {
        if (data) this.info.value = data
      },
    }),
  )

  /** Resolves to the diamonds received, or to null if it failed. */
  checkIn = async (): Promise<number | null> => {
    trackEvent('signin_click')
    const answer = await runPaidAction(this, checkIn, '签到失败')
    // After a failure too: another device may have checked in before.
    void this.load()
    refreshDiamondBalanceInAllTabs()
    return answer && (answer.data ?? 0)
  }
}
