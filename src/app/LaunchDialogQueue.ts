import { ratingReminder } from '../account/rating/ratingPrompts'
import { teenagerReminder } from '../account/teenager/teenagerReminder'
import { Controller } from '../core/Controller'
import { addRouteListener } from '../core/layers'
import { logError } from '../core/log'
import { isMainPageVisible } from '../core/navigation'
import { provide } from '../core/services'
import { signingReminder } from '../mission/checkIn/signingReminder'
import { firstChargeReminder } from '../wallet/firstCharge/firstChargeReminder'
import { vipReminder } from '../wallet/vip/vipReminder'

declare module '../core/services' {
  interface Services {
    /** Found as long as dialogs may still come: other popups hold back meanwhile. */
    LaunchDialogQueue: LaunchDialogQueue
  }
}

const TAG = 'launch_dialog'
const GAP_MS = 600

/** Something to greet the person with after a start. */
export interface LaunchDialog {
  id: string
  /** Finds out whether it is due; all of them do so at once. Gives what shows it, and settles when it has gone. */
  prepare: () => Promise<(() => Promise<unknown>) | null>
}

/** In the order in which they are shown. A feature adds its dialog, at its place, when it is built. */
const launchDialogs: readonly LaunchDialog[] = [
  teenagerReminder,
  signingReminder,
  firstChargeReminder,
  vipReminder,
  ratingReminder,
]

/** Shows the dialogs one after another, each only while nothing covers the main page. */
export class LaunchDialogQueue extends Controller {
  constructor(private dialogs = launchDialogs) {
    super()
    void this.run(this.own(provide('LaunchDialogQueue', this)))
  }

  // A wait that is cut off by the end of the queue never comes back, and nothing more is shown.
  private async run(finish: () => void) {
    const shows = await Promise.all(this.dialogs.map(({ id, prepare }) => guarded(`${id} 预处理`, prepare)))
    for (const [at, { id }] of this.dialogs.entries()) {
      if (at > 0) await new Promise<void>((go) => this.later(GAP_MS, go))
      while (!isMainPageVisible()) await this.nextRoute()
      if (this.isClosed) return
      const show = shows[at]
      if (show) await guarded(`${id} 展示`, show)
    }
    finish()
  }

  private nextRoute = () =>
    new Promise<void>((go) => {
      const stop = this.own(
        addRouteListener(() => {
          stop()
          go()
        }),
      )
    })
}

/** One that fails does not keep the next ones back. */
async function guarded<T>(step: string, work: () => Promise<T>): Promise<T | null> {
  try {
    return await work()
  } catch (error) {
    logError(`启动弹窗 ${step}失败: ${error}`, TAG)
    return null
  }
}
