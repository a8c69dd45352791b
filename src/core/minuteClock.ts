import { onServerTimeChange, serverNow } from '../platform/serverClock'
import { reactive } from './reactive'

const TICK_MS = 20_000
let stop = () => {}

const ticks = reactive(0, {
  watched() {
    const tick = () => void ticks.value++
    const ticker = setInterval(tick, TICK_MS)
    const stopListening = onServerTimeChange(tick)
    // Whoever comes back may have been away for hours, or have set the clock.
    globalThis.document?.addEventListener('visibilitychange', tick)
    stop = () => {
      clearInterval(ticker)
      stopListening()
      globalThis.document?.removeEventListener('visibilitychange', tick)
    }
  },
  unwatched: () => stop(),
})

/**
 * `serverNow()` for texts such as "5 minutes ago": what is drawn with it is drawn again as time passes, and when the
 * phone's clock was corrected.
 */
export function minuteNow(): number {
  void ticks.value
  return serverNow()
}
