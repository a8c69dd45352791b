import { isTeenModeLocked } from '../account/teenager/teenMode'
import { Controller } from '../core/Controller'
import { logDebug, logError } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { isAppSeen } from '../core/upToDate'
import { FLY_BANNER_MS, FlyBannerModel } from '../models/flyBanner'

/** Banners with news for everybody that fly over all pages, one at a time. Those that wait are ordered by priority. */
export class FlyBannerQueue extends Controller {
  readonly flying = reactive<FlyingBanner | null>(null)
  private waiting: readonly FlyBannerModel[] = []
  private lastId = 0
  private stopWaiting = () => {}

  constructor(hub = find('ImMessageHub')) {
    super()
    this.own(
      hub.register({ cmds: [CMD], onNewMessage: (_, payload, cmd) => cmd === CMD && this.onBanner(payload?.data) }),
    )
  }

  add(banner: FlyBannerModel) {
    // Sorting is stable: banners of one priority stay in the order in which they came.
    this.waiting = [...this.waiting, banner].toSorted((one, other) => other.priority - one.priority)
    if (!this.flying.peek()) this.flyNext()
  }

  /** Removes all banners, as at sign-out: they were meant for the last account. */
  clear() {
    this.stopWaiting()
    this.waiting = []
    this.flying.value = null
  }

  private onBanner(data: unknown) {
    try {
      const banner = FlyBannerModel.fromJson(data)
      // Whoever comes back would see all news of the last hour, one after the other.
      if (isAppSeen.peek()) this.add(banner)
      logDebug(`🚀 ${CMD}消息解析成功: ${banner}`, 'IM')
    } catch (error) {
      logError(`❌ ${CMD}消息解析失败: ${error}`, 'home')
    }
  }

  private flyNext = () => {
    // The child lock keeps banners away: they lead to rooms.
    const [banner, ...rest] = isTeenModeLocked() ? [] : this.waiting
    this.waiting = rest
    if (!banner) {
      this.flying.value = null
      return
    }
    const stayMs = banner.displayTime > 0 ? banner.displayTime : FLY_BANNER_MS
    this.flying.value = { id: ++this.lastId, banner, stayMs }
    this.stopWaiting = this.later(ARRIVING_MS + stayMs + LEAVING_MS + GAP_MS, this.flyNext)
  }
}

const CMD = 'common_float_screen_message'
export const ARRIVING_MS = 1200
export const LEAVING_MS = 800
const GAP_MS = 100

export interface FlyingBanner {
  /** New each time: the same banner may be shown twice. */
  id: number
  banner: FlyBannerModel
  stayMs: number
}
