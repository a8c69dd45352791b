import { clamp } from './clamp'
import { onChange } from './onChange'
import { batch, reactive } from './reactive'

// Whether our server can be reached, judged by our own requests.

/** After these the network may be back: the server is asked at once. */
const EVENTS = ['online', 'visibilitychange']

/** How often an unreachable server is asked. */
const EVERY_MS = 1000
/** Lets whoever got no answer show that first. */
const FIRST_MS = 200
/** If something fails again so soon after an answer, the network is not the reason. */
const CALM_MS = 15_000
const LONGEST_PAUSE_MS = 60_000
/** A request that takes longer casts doubt on the connection. */
const DOUBT_MS = 2500
/** On a slow connection an answer may take this many times as long as that to a question without content. */
const SLOWER = 3
/** A server that gives no sign for so long can't be reached. On a slow connection it has longer. */
const SILENCE_MS = 3000
const LONGEST_SILENCE_MS = 10_000
/** More that wait for an answer would hold up other requests: browsers open few connections to a host. */
const MOST_QUESTIONS = 3
/** How fast slow answers are forgotten: each further one counts so much of the slowest. */
const FADING = 0.8

/** Whether the server answers our requests. The browser itself counts as online behind a dead router, too. */
export const isReachable = reactive(true)
/** Grows each time that the server answers again after something failed: now a retry is worth it. */
export const recoveryCount = reactive(0)
/** How many of our requests got no answer. */
export const unansweredCount = reactive(0)
/** Grows also when something only took long, and the server answers our question: nothing has failed then. */
export const signCount = reactive(0)

let askForSign = async (_limitMs: number) => true
/** Asks the server again soon. Set while it is being asked, and null otherwise. */
let lookSoon: (() => void) | null = null
let recoveredAt = Number.NEGATIVE_INFINITY
/** When it was last reached again. */
let backAt = Number.NEGATIVE_INFINITY
let pause = 0
/** Something got no answer, and not only late. */
let hasFailed = false
let answeredAt = Number.NEGATIVE_INFINITY
/** How long the last answer to our question took. */
let signMs = 0
/** How long the slowest of the latest answers took. */
let slowestMs = 0

/** How much longer whatever is still missing may take, now that the server has answered others. */
export const graceForOthers = () => SLOWER * signMs

/** Call when the server has answered anything, after `ms`: what is still open is slow then, not lost. */
export function noteAnswer(ms = 0) {
  answeredAt = performance.now()
  // What a cut has held up says nothing of how slow the connection is.
  if (isReachable.peek()) slowestMs = Math.max(ms, slowestMs * FADING)
}

let filesOnTheirWay = 0
/** Whether files are being sent. On a slow connection everything else waits behind them. */
export const isSendingFiles = () => filesOnTheirWay > 0

/** Sends a file, so that what waits behind it does not count as lost. */
export async function sendingFile<T>(send: () => Promise<T>): Promise<T> {
  filesOnTheirWay++
  try {
    return await send()
  } finally {
    filesOnTheirWay--
  }
}

/** How long the server may be silent. Where all waits in one long queue, the question whether it is there does so, too. */
const patience = () =>
  isSendingFiles() ? LONGEST_SILENCE_MS : clamp(SLOWER * slowestMs, SILENCE_MS, LONGEST_SILENCE_MS)

/** Sets how the server is asked whether it is there. `ask` gives true for any answer within `limitMs`. */
export function setServerProbe(ask: (limitMs: number) => Promise<boolean>) {
  askForSign = ask
}

/** Asks a harmless question: what is sent while it gets no answer would be lost, too. */
export const isServerThere = () => askForSign(patience()).catch(() => false)

/** Call when a request got no answer: the server is asked until it gives one, and then failed work is retried. */
export function reportNoAnswer() {
  unansweredCount.value++
  hasFailed = true
  askForSigns()
}

function askForSigns() {
  if (lookSoon) return lookSoon()
  // One address that always fails must not have everything asked again and again.
  pause = performance.now() - recoveredAt < CALM_MS ? clamp(2 * pause, EVERY_MS, LONGEST_PAUSE_MS) : 0
  let calmUntil = performance.now() + pause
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
  // Several of these questions may wait for an answer at once: on a slow network each takes longer than the pause.
  async function look() {
    isCalm = false
    lookIn(Math.max(EVERY_MS, patience() / MOST_QUESTIONS))
    const askedAt = performance.now()
    const isThere = await isServerThere()
    if (lookSoon !== soon) return
    if (!isThere) {
      // Where others are answered meanwhile, this one was only slow.
      if (answeredAt < askedAt) isReachable.value = false
      return
    }
    signMs = performance.now() - askedAt
    noteAnswer(signMs)
    const rest = isReachable.peek() ? calmUntil - performance.now() : 0
    isCalm = rest > 0
    if (isCalm) return lookIn(rest)
    clearTimeout(timer)
    for (const event of EVENTS) globalThis.removeEventListener?.(event, lookAtOnce)
    lookSoon = null
    const wasCut = !isReachable.peek()
    const mayRetry = wasCut || hasFailed
    hasFailed = false
    if (mayRetry) {
      backAt = answeredAt
      // After a real cut everything may be asked at once.
      recoveredAt = wasCut ? Number.NEGATIVE_INFINITY : answeredAt
    }
    batch(() => {
      isReachable.value = true
      signCount.value++
      if (mayRetry) recoveryCount.value++
    })
  }
  for (const event of EVENTS) globalThis.addEventListener?.(event, lookAtOnce)
  lookSoon = soon
  lookIn(FIRST_MS)
}

/** Call when something has changed that no page may have heard of: whatever can be seen asks again. */
export const askAgain = () => void recoveryCount.value++

interface Silence {
  /** Nothing has come, and the server answers nobody else either. */
  onSilence?(): void
  /**
   * The server answers others again, but not this: the connection is dead, and the request has to be sent again.
   * `isCertain`: the server could not be reached meanwhile. Otherwise the answer may as well be slow.
   */
  onDead?(isCertain: boolean): void
}

/** Call when a request is sent. Call `noteSign` whenever a part has come or gone, and `end` once the answer is there. */
export function expectAnswer({ onSilence, onDead }: Silence = {}) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let [isLate, wasLost] = [false, false]
  const look = () => {
    if (isReachable.peek()) return
    wasLost = true
    if (isLate) onSilence?.()
  }
  const noteSign = () => {
    clearTimeout(timer)
    ;[isLate, wasLost] = [false, false]
    timer = setTimeout(() => {
      isLate = true
      askForSigns()
      look()
    }, DOUBT_MS)
  }
  const hearOthers = () => {
    if (wasLost) return onDead?.(true)
    if (!isLate) return
    clearTimeout(timer)
    timer = setTimeout(() => onDead?.(false), graceForOthers())
  }
  noteSign()
  const stops = [isReachable.subscribe(look), onChange(signCount, hearOthers)]
  const end = () => {
    clearTimeout(timer)
    for (const stop of stops) stop()
  }
  return { noteSign, end }
}

/** Runs `tryAgain` once, as soon as the server answers again. Call the result to cancel. */
export function retryOnceReachable(tryAgain: () => unknown): () => void {
  const before = recoveryCount.peek()
  const stop = recoveryCount.subscribe((now) => {
    if (now === before) return
    queueMicrotask(() => stop())
    tryAgain()
  })
  return stop
}

/** The longest time until a failure is drawn. The retry waits as long, or what always fails would retry for ever. */
const LATE_MS = 1500

/** The same for views: on a slow phone the failure may be drawn only after the server has answered again. */
export function retryOnceReachableFromView(tryAgain: () => unknown): () => void {
  const isLate = performance.now() - backAt < LATE_MS
  const timer = isLate ? setTimeout(run, LATE_MS) : undefined
  const stop = retryOnceReachable(run)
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
export const untilReachable = (longestMs?: number) =>
  new Promise<void>((go) => {
    const timer = longestMs === undefined ? undefined : setTimeout(end, longestMs)
    const stop = retryOnceReachable(end)
    function end() {
      clearTimeout(timer)
      stop()
      go()
    }
  })
