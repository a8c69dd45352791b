import { onServerTimeChange, serverNow } from '../platform/serverClock'
import { reactive } from './reactive'

const HOUR_MS = 3_600_000
/** Not all phones ask the server in the same moment. */
const SPREAD_MS = 10_000

let stop = () => {}

/**
 * Grows soon after each full hour by the server's clock, while it is followed. With one of them the server begins
 * another day; nobody tells in which time zone it lives.
 */
export const hourCount = reactive(0, {
  watched() {
    let timer: ReturnType<typeof setTimeout>
    const wait = () => {
      clearTimeout(timer)
      timer = setTimeout(tick, HOUR_MS - (serverNow() % HOUR_MS) + Math.random() * SPREAD_MS)
    }
    const tick = () => {
      hourCount.value++
      wait()
    }
    wait()
    const stopListening = onServerTimeChange(wait)
    stop = () => {
      clearTimeout(timer)
      stopListening()
    }
  },
  unwatched: () => stop(),
})
