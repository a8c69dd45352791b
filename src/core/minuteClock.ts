import { reactive } from './reactive'

const TICK_MS = 20_000
let ticker: ReturnType<typeof setInterval> | undefined

/** Read it where a text such as "5 minutes ago" is made: the text is then drawn again as time passes. */
export const minuteClock = reactive(0, {
  watched() {
    ticker = setInterval(() => void minuteClock.value++, TICK_MS)
  },
  unwatched: () => clearInterval(ticker),
})
