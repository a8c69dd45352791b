import { deviceNow, serverNow, untilTimeIsSure } from '../platform/serverClock'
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

  start(seconds: number) {
    const ms = seconds * 1000
    this.end = { page: performance.now() + ms, device: deviceNow() + ms, server: serverNow() + ms }
    void this.tick()
  }

  private get restMs() {
    const { page, device, server } = this.end
    return Math.min(page - performance.now(), Math.max(device - deviceNow(), server - serverNow()))
  }

  private tick = async () => {
    const fresh = this.latest('tick')
    // It ends early only if the phone has slept, and not because its clock was set.
    if (this.restMs <= 0 && this.end.page > performance.now()) await untilTimeIsSure()
    if (!fresh()) return
    this.seconds.value = Math.max(0, Math.ceil(this.restMs / 1000))
    if (this.seconds.peek() > 0) this.later(1000, () => fresh() && this.tick())
  }
}
