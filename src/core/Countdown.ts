import { deviceNow, onServerTimeChange, serverNow } from '../platform/serverClock'
import { Controller } from './Controller'
import { reactive } from './reactive'

/**
 * Counts seconds down. Ticks come late in a hidden tab, and `performance.now()` stands still while a phone sleeps. The
 * phone's clock may be set, and the server's time may become known, but hardly both at once: so time has passed only if
 * both clocks say so.
 */
export class Countdown extends Controller {
  readonly seconds = reactive(0)
  private end = { page: 0, device: 0, server: 0 }

  constructor() {
    super()
    this.own(onServerTimeChange(() => this.tick()))
  }

  start(seconds: number) {
    const ms = seconds * 1000
    this.end = { page: performance.now() + ms, device: deviceNow() + ms, server: serverNow() + ms }
    this.tick()
  }

  private tick = () => {
    const fresh = this.latest('tick')
    const { page, device, server } = this.end
    const rest = Math.min(page - performance.now(), Math.max(device - deviceNow(), server - serverNow()))
    this.seconds.value = Math.max(0, Math.ceil(rest / 1000))
    if (this.seconds.peek() > 0) this.later(1000, () => fresh() && this.tick())
  }
}
