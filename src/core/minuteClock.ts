import { onServerTimeChange, serverNow } from '../platform/serverClock'
import { effect, reactive, untracked } from './reactive'

/**
 * `serverNow()` for texts such as "5 minutes ago": what is drawn with it is drawn again as time passes, and when the
 * phone's clock was corrected.
 */
export function minuteNow(): number {
  void ticks.value
  return serverNow()
}

const TICK_MS = 20_000
const HOUR_MS = 3_600_000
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
 * Runs soon after each full hour by the server's clock, also one that the phone has slept through. With one of them the
 * server begins another day; nobody tells in which time zone it lives.
 */
export function onNewHour(run: () => void): () => void {
  let known: number | null = null
  return effect(() => {
    const hour = Math.floor(minuteNow() / HOUR_MS)
    if (known !== null && hour !== known) untracked(run)
    known = hour
  })
}
