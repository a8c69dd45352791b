import { deviceNow } from '../platform/serverClock'
import { Controller } from './Controller'
import { reactive } from './reactive'

/**
 * Counts seconds down. Ticks come late in a hidden tab, `performance.now()` stands still while a phone sleeps, and the
 * clock may be set back: so the one by which more time has passed counts.
 */
export class Countdown extends Controller {
  readonly seconds = reactive(0)
  private endByClock = 0
  private end = 0

  start(seconds: number) {
    this.endByClock = deviceNow() + seconds * 1000
    this.end = performance.now() + seconds * 1000
    this.tick()
  }

  private tick = () => {
    const fresh = this.latest('tick')
    const rest = Math.min(this.endByClock - deviceNow(), this.end - performance.now())
    this.seconds.value = Math.max(0, Math.ceil(rest / 1000))
    if (this.seconds.peek() > 0) this.later(1000, () => fresh() && this.tick())
  }
}
