import { isTeenModeLocked } from '../account/teenager/teenMode'
import { Controller } from '../core/Controller'
import { logDebug, logError } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { FLY_BANNER_MS, FlyBannerModel } from '../models/messages'

declare module '../core/services' {
  interface Services {
    FlyBannerQueue: FlyBannerQueue
  }
}

const CMD = 'common_float_screen_message'
export const ARRIVING_MS = 1200
export const LEAVING_MS = 800
const GAP_MS = 100

export interface Flight {
  /** New for each: the same banner may come twice. */
  id: number
  banner: FlyBannerModel
  stayMs: number
}

/** Broadcasts to everybody, shown one at a time. One that flies is never pushed aside; the others wait by priority. */
export class FlyBannerQueue extends Controller {
  readonly flying = reactive<Flight | null>(null)
  private waiting: readonly FlyBannerModel[] = []
  private flights = 0
  private endFlight = () => {}

  constructor(hub = find('ImMessageHub')) {
    super()
    this.own(hub.register({ cmds: [CMD], onNewMessage: (_, payload, cmd) => cmd === CMD && this.take(payload?.data) }))
  }

  add(banner: FlyBannerModel) {
    // Sorting keeps the order of arrival among equals.
    this.waiting = [...this.waiting, banner].toSorted((one, other) => other.priority - one.priority)
    if (!this.flying.peek()) this.flyNext()
  }

  /** What was meant for one login does not fly over the next. */
  clear() {
    this.endFlight()
    this.waiting = []
    this.flying.value = null
  }

  private take(data: unknown) {
    try {
      const banner = FlyBannerModel.fromJson(data)
      this.add(banner)
      logDebug(`🚀 ${CMD}消息解析成功: ${banner}`, 'IM')
    } catch (error) {
      logError(`❌ ${CMD}消息解析失败: ${error}`, 'home')
    }
  }

  private flyNext = () => {
    // A child hears of no room and no party.
    const [banner, ...rest] = isTeenModeLocked() ? [] : this.waiting
    this.waiting = rest
    if (!banner) {
      this.flying.value = null
      return
    }
    const stayMs = banner.displayTime > 0 ? banner.displayTime : FLY_BANNER_MS
    this.flying.value = { id: ++this.flights, banner, stayMs }
    this.endFlight = this.later(ARRIVING_MS + stayMs + LEAVING_MS + GAP_MS, this.flyNext)
  }
}
