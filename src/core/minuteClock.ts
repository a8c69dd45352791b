import { onServerTimeChange } from '../platform/serverClock'
import { reactive } from './reactive'

const TICK_MS = 20_000
let stop = () => {}

/** Read it where a text such as "5 minutes ago" is made: the text is then drawn again as time passes. */
export const minuteClock = reactive(0, {
  watched() {
    const tick = () => void minuteClock.value++
    const ticker = setInterval(tick, TICK_MS)
    const stopListening = onServerTimeChange(tick)
    stop = () => {
      clearInterval(ticker)
      stopListening()
    }
  },
  unwatched: () => stop(),
})
