import { ratingReminder } from '../account/rating/ratingPrompts'
import { teenagerReminder } from '../account/teenager/teenagerReminder'
import { Controller } from '../core/Controller'
import { addRouteListener } from '../core/layers'
import { logError } from '../core/log'
import { isMainPageVisible } from '../core/navigation'
import { findOrNull, provide } from '../core/services'
import { signingReminder } from '../mission/checkIn/signingReminder'
import { firstChargeReminder } from '../wallet/firstCharge/firstChargeReminder'
import { vipReminder } from '../wallet/vip/vipReminder'

declare module '../core/services' {
  interface Services {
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

/** What greets a person on the main page takes turns: the next one comes when the last has gone. */
export class LaunchDialogQueue extends Controller {
  /** Something greets, or may do so in a moment: other popups hold back. */
  isRunning = true
  private readonly waiting: { id: string; show: () => unknown }[] = []

  constructor(private dialogs = launchDialogs) {
    super()
    this.own(provide('LaunchDialogQueue', this))
  }

  /** Begins with the dialogs that are due. Whoever was added meanwhile comes after them. */
  async start() {
    const shows = await Promise.all(this.dialogs.map(({ id, prepare }) => guarded(`${id} 预处理`, prepare)))
    this.waiting.unshift(...this.dialogs.flatMap(({ id }, at) => (shows[at] ? { id, show: shows[at] } : [])))
    await this.run()
  }

  /** The next one waits until what `show` gives has settled. */
  add(id: string, show: () => unknown) {
    this.waiting.push({ id, show })
    if (this.isRunning) return
    this.isRunning = true
    // The tap that led here may open something itself.
    void this.rest().then(() => this.run())
  }

  // A wait that is cut off by the end of the queue never comes back, and nothing more is shown.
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

/** Who came by a link sees first what it opens. */
async function isMainPageFree(): Promise<boolean> {
  await findOrNull('JumpManager')?.opened
  return isMainPageVisible()
}

/** One that fails does not keep the next ones back. */
async function guarded<T>(step: string, work: () => T | Promise<T>): Promise<T | null> {
  try {
    return await work()
  } catch (error) {
    logError(`启动弹窗 ${step}失败: ${error}`, TAG)
    return null
  }
}
