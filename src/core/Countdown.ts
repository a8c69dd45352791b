import { Controller } from './Controller'
import { reactive } from './reactive'

/** Counts seconds down. Measures the time since the start, since ticks come late in a hidden tab. */
export class Countdown extends Controller {
  readonly seconds = reactive(0)
  private end = 0

  start(seconds: number) {
    this.end = performance.now() + seconds * 1000
    this.tick()
  }

  private tick = () => {
    const fresh = this.latest('tick')
    this.seconds.value = Math.max(0, Math.ceil((this.end - performance.now()) / 1000))
    if (this.seconds.peek() > 0) this.later(1000, () => fresh() && this.tick())
  }
}
