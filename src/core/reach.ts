import { batch, reactive } from './reactive'

/** Then there may be a network again. */
const EVENTS = ['online', 'visibilitychange']

/** How often a server that gives no answer is asked for one. */
const EVERY_MS = 1000
/** Whoever got no answer has time to say so first. */
const FIRST_MS = 200
/** What fails again so soon after an answer does not fail for want of a network. */
const CALM_MS = 15_000
const LONGEST_PAUSE_MS = 60_000
/** After this long without an answer the server may be out of reach. */
const DOUBT_MS = 2500

/** Whether the server answers, as far as our own requests and lines can tell: behind a dead router the browser is online. */
export const isReachable = reactive(true)
/** Grows each time that the server answers after something got no answer: that is worth another try now. */
export const recoveries = reactive(0)
/** How often something of ours got no answer. */
export const silences = reactive(0)

let askForSign = async () => true
/** Has the server looked for soon; null while nothing is in doubt. */
let lookSoon: (() => void) | null = null
let recoveredAt = Number.NEGATIVE_INFINITY
let answeredAt = Number.NEGATIVE_INFINITY
let pause = 0

/** Says how the server is asked for a sign of life: true for any answer. */
export function useSignOfLife(ask: () => Promise<boolean>) {
  askForSign = ask
}

/** Call it when something of ours got no answer: the server is asked until it gives one. */
export function doubtReach() {
  silences.value++
  if (lookSoon) return lookSoon()
  // One address that always fails must not have everything asked again and again.
  pause = Date.now() - recoveredAt < CALM_MS ? Math.min(Math.max(2 * pause, EVERY_MS), LONGEST_PAUSE_MS) : 0
  let calmUntil = Date.now() + pause
  let isCalm = false
  let timer: ReturnType<typeof setTimeout> | undefined
  const lookIn = (ms: number) => {
    clearTimeout(timer)
    timer = setTimeout(look, ms)
  }
  const soon = () => void (isCalm && lookIn(FIRST_MS))
  const lookAtOnce = () => {
    calmUntil = 0
    void look()
  }
  // Several may be on their way: on a slow line each takes longer than the next one waits.
  async function look() {
    isCalm = false
    lookIn(EVERY_MS)
    const isThere = await askForSign().catch(() => false)
    if (lookSoon !== soon) return
    if (!isThere) return void (isReachable.value = false)
    const rest = isReachable.peek() ? calmUntil - Date.now() : 0
    isCalm = rest > 0
    if (isCalm) return lookIn(rest)
    clearTimeout(timer)
    for (const event of EVENTS) globalThis.removeEventListener?.(event, lookAtOnce)
    lookSoon = null
    // After a real cut everything may be asked at once.
    answeredAt = Date.now()
    recoveredAt = isReachable.peek() ? answeredAt : Number.NEGATIVE_INFINITY
    batch(() => {
      isReachable.value = true
      recoveries.value++
    })
  }
  for (const event of EVENTS) globalThis.addEventListener?.(event, lookAtOnce)
  lookSoon = soon
  lookIn(FIRST_MS)
}

/** Call it when something of ours begins to wait for an answer, and what it gives once that has come. */
export function expectAnswer(onSilence?: () => void): () => void {
  let stop = () => {}
  const timer = setTimeout(() => {
    doubtReach()
    if (onSilence) stop = isReachable.subscribe((isThere) => isThere || onSilence())
  }, DOUBT_MS)
  return () => {
    clearTimeout(timer)
    stop()
  }
}

/** What failed for want of an answer is tried again once the server gives one. The answer takes it back. */
export function onceReached(tryAgain: () => unknown): () => void {
  const before = recoveries.peek()
  const stop = recoveries.subscribe((now) => {
    if (now === before) return
    queueMicrotask(() => stop())
    tryAgain()
  })
  return stop
}

/** So much later a failure is drawn at most. Trying again takes as long: what always fails does it once. */
const LATE_MS = 1500

/** The same for a view: on a slow phone it is drawn only after the answer that it waits for. */
export function onceReachedFromView(tryAgain: () => unknown): () => void {
  const isLate = Date.now() - answeredAt < LATE_MS
  const timer = isLate ? setTimeout(run, LATE_MS) : undefined
  const stop = onceReached(run)
  function end() {
    clearTimeout(timer)
    stop()
  }
  function run() {
    end()
    tryAgain()
  }
  return end
}

/** Settles once the server answers again, and at the latest after `longestMs`. */
export const reached = (longestMs?: number) =>
  new Promise<void>((go) => {
    const timer = longestMs === undefined ? undefined : setTimeout(end, longestMs)
    const stop = onceReached(end)
    function end() {
      clearTimeout(timer)
      stop()
      go()
    }
  })
