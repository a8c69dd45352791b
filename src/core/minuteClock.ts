import { reactive } from './reactive'

const TICK_MS = 20_000
let ticker: ReturnType<typeof setInterval> | undefined

/** Changes while somebody follows it, often enough for times that are told in minutes. Read it where such a text is made. */
export const minuteClock = reactive(0, {
  watched() {
    ticker = setInterval(() => void minuteClock.value++, TICK_MS)
  },
  unwatched: () => clearInterval(ticker),
})
