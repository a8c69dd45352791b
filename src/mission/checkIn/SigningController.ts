import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import type { SigningModel } from '../../models/mission'
import { runAction } from '../../ui/runAction'
import { renewDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { checkIn, fetchCheckinInfo } from '../missionApi'

/** The check-in week, and the day's one check-in: on the greeting and in the mission centre. */
export class SigningController extends Controller {
  readonly info = reactive<SigningModel | null>(null)

  constructor(known: SigningModel | null = null) {
    super()
    this.info.value = known
    if (!known) void this.load()
  }

  /** Another day has begun, or another tab has checked in. */
  private readonly load = this.own(
    upToDate(async () => {
      const fresh = this.latest('load')
      const { data } = await fetchCheckinInfo()
      if (fresh() && data) this.info.value = data
    }),
  )

  /** Gives the diamonds it brought; null when there are none. */
  checkIn = async (): Promise<number | null> => {
    trackEvent('signin_click')
    const answer = await runAction(this, checkIn, '签到失败')
    // Another device may have been quicker: the week tells, and the balance.
    void this.load()
    renewDiamondBalance()
    return answer && (answer.data ?? 0)
  }
}
