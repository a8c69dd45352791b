import { ratingReminder } from '../account/rating/ratingPrompts'
import { teenagerReminder } from '../account/teenager/teenagerReminder'
import { Controller } from '../core/Controller'
import { addRouteListener } from '../core/layers'
import { logError } from '../core/log'
import { isMainPageVisible } from '../core/navigation'
import { findOrNull, provide } from '../core/services'
import { checkinReminder } from '../mission/checkIn/checkinReminder'
import { firstChargeReminder } from '../wallet/firstCharge/firstChargeReminder'
import { vipReminder } from '../wallet/vip/vipReminder'

/** Shows the dialogs that are due after a start one by one on the main page. Other popups can queue behind them. */
export class LaunchDialogQueue extends Controller {
  /** True while a dialog shows or may do so in a moment: other popups hold back. */
  isRunning = true
  private readonly waiting: { id: string; show: () => unknown }[] = []

  constructor(private dialogs = launchDialogs) {
    super()
    this.own(provide('LaunchDialogQueue', this))
  }

  /** Shows the dialogs that are due, and then what was added meanwhile. */
  async start() {
    const shows = await Promise.all(this.dialogs.map(({ id, prepare }) => guarded(`${id} 预处理`, prepare)))
    this.waiting.unshift(...this.dialogs.flatMap(({ id }, at) => (shows[at] ? { id, show: shows[at] } : [])))
    await this.run()
  }

  /** Queues another popup. The next one waits until the promise of `show` settles. */
  add(id: string, show: () => unknown) {
    this.waiting.push({ id, show })
    if (this.isRunning) return
    this.isRunning = true
    // The tap that called this may open a page or dialog itself.
    void this.rest().then(() => this.run())
  }

  // When the queue is disposed during a wait, that wait never ends, and nothing more is shown.
  private async run() {
    for (let next = this.waiting.shift(); next; next = this.waiting.shift()) {
      while (!(await isMainPageFree())) {
        await this.nextRoute()
        await this.rest() // one dialog may lead to another
      }
      if (this.isClosed) return
      await guarded(`${next.id} 展示`, next.show)
      await this.rest()
    }
    this.isRunning = false
  }

  private rest = () => new Promise<void>((go) => this.later(GAP_MS, go))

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

const TAG = 'launch_dialog'
const GAP_MS = 600

/** A dialog that may be due after a start, such as the daily check-in. */
export interface LaunchDialog {
  id: string
  /** Null: it is not due. Otherwise the function that shows it, and settles when it has closed. */
  prepare: () => Promise<(() => Promise<unknown>) | null>
}

/** In the order in which they are shown. A new dialog is added here. */
const launchDialogs: readonly LaunchDialog[] = [
  teenagerReminder,
  checkinReminder,
  firstChargeReminder,
  vipReminder,
  ratingReminder,
]

/** After a start by a link, the page that it opens comes first. */
async function isMainPageFree(): Promise<boolean> {
  await findOrNull('JumpManager')?.opened
  return isMainPageVisible()
}

/** Logs a failure, so that the next dialogs still come. */
async function guarded<T>(step: string, work: () => T | Promise<T>): Promise<T | null> {
  try {
    return await work()
  } catch (error) {
    logError(`启动弹窗 ${step}失败: ${error}`, TAG)
    return null
  }
}
