import { clamp } from './clamp'
import { batch, computed, reactive } from './reactive'

/** After these the network may be back: the server is asked at once. */
const EVENTS = ['online', 'visibilitychange']

/** Whatever has no answer after this time has the server asked whether it is there. */
const LATE_MS = 1000
/** How often it is asked until there is an answer, or until nothing is late. */
const EVERY_MS = 3000
/** How long its answer may take. On the slowest line 8 s are gone before a new connection brings the first one. */
const LIMIT_MS = 8500
/** Where the question itself is refused, it costs nothing to ask. And whoever got no answer can show that first. */
const SOON_MS = 200
const REFUSED_MS = 1000
/** If something fails again so soon after an answer, the network is not the reason. */
const CALM_MS = 15_000
const LONGEST_PAUSE_MS = 60_000

/** Judges by our own requests whether our server can be reached. The browser counts as online behind a dead router, too. */
class ServerWatch {
  /** `in doubt`: something has failed or is late, so the server is asked for a sign of life. `gone`: it gave none. */
  readonly state = reactive<'here' | 'in doubt' | 'gone'>('here')
  readonly isReachable = computed(() => this.state.value !== 'gone')
  /** Grows each time that the server answers again after something failed or got lost: now a retry is worth it. */
  readonly recoveryCount = reactive(0)
  /** How many of our requests got no answer. */
  readonly unansweredCount = reactive(0)
  /**
   * The line was cut, and this stands behind it: what was sent before and has no answer never gets one. It was cut if a
   * question got no answer in its time, though a later one did.
   */
  readonly cutAt = reactive(Number.NEGATIVE_INFINITY)

  private askForSign = async (_limitMs: number) => true
  private askedAt = Number.NEGATIVE_INFINITY
  /** When the latest question was asked that ran out of time. */
  private lostAt = Number.NEGATIVE_INFINITY
  /** When those were asked that have been answered, as long as an older one may run out of time. */
  private signs: readonly number[] = []
  private answeredAt = Number.NEGATIVE_INFINITY
  private timer: ReturnType<typeof setTimeout> | undefined
  /** Something got no answer, and not only late. */
  private hasFailed = false
  recoveredAt = Number.NEGATIVE_INFINITY
  /** One address that always fails must not have everything asked again and again. */
  private pause = 0

  constructor() {
    const lookAtOnce = () => void (this.state.peek() !== 'here' && this.ask())
    for (const event of EVENTS) globalThis.addEventListener?.(event, lookAtOnce)
  }

  /** Sets how the server is asked whether it is there. `ask` gives true for any answer within `limitMs`. */
  setServerProbe = (ask: (limitMs: number) => Promise<boolean>) => {
    this.askForSign = ask
  }

  /** Call when something is sent. Call the result once it has its answer, or needs none any more. */
  expectAnswer = () => {
    const timer = setInterval(this.doubt, LATE_MS)
    return () => clearInterval(timer)
  }

  /** Call when something takes long that nobody has told `expectAnswer` of. */
  doubt = () => {
    const isAsked = this.state.peek() !== 'here' || performance.now() < this.askedAt + LATE_MS
    if (!isAsked) void this.ask()
  }

  /** Call when the server has answered anything. */
  noteAnswer = () => {
    this.answeredAt = performance.now()
  }

  /** Call when a request got no answer: the server is asked until it gives one, and then failed work is retried. */
  reportNoAnswer = () => {
    this.unansweredCount.value++
    this.hasFailed = true
    if (this.state.peek() !== 'here') return
    this.state.value = 'in doubt'
    this.askIn(SOON_MS)
  }

  /** Call when something has changed that no page may have heard of: whatever can be seen asks again. */
  askAgain = () => void this.recoveryCount.value++

  /** Asks for a sign of life, again and again until there is one. Several of these questions may be under way at once. */
  ask = async (): Promise<boolean> => {
    if (this.state.peek() === 'here') this.state.value = 'in doubt'
    this.askIn(EVERY_MS)
    const askedAt = performance.now()
    this.askedAt = askedAt
    const isThere = await this.askForSign(LIMIT_MS).catch(() => false)
    const isLost = !isThere && Math.round(performance.now() - askedAt) >= LIMIT_MS
    if (isLost) this.lostAt = Math.max(this.lostAt, askedAt)
    if (isThere) this.hearSign(askedAt)
    else if (this.answeredAt < askedAt) {
      this.state.value = 'gone'
      this.askIn(REFUSED_MS)
    } else batch(() => this.noteCut() && this.recoveryCount.value++)
    return isThere
  }

  private askIn(ms: number) {
    clearTimeout(this.timer)
    this.timer = setTimeout(this.ask, ms)
  }

  /** Call also when a question runs out of time: a later one may have been answered before. */
  private noteCut(): boolean {
    const later = this.signs.filter((time) => time > this.lostAt)
    const isNew = later.length > 0 && this.lostAt > this.cutAt.peek()
    // What was sent since then goes over a line that is good again.
    if (isNew) this.cutAt.value = Math.min(...later)
    return isNew
  }

  private hearSign(askedAt: number) {
    const now = performance.now()
    this.answeredAt = now
    this.signs = [...this.signs.filter((time) => time > now - LIMIT_MS), askedAt]
    batch(() => {
      const isBack = this.noteCut() || this.state.peek() === 'gone'
      if (isBack) this.pause = 0
      else if (this.hasFailed && now < this.recoveredAt + this.pause) return // asks on until then
      clearTimeout(this.timer)
      this.state.value = 'here'
      if (!isBack && !this.hasFailed) return
      this.hasFailed = false
      const isCalm = now - this.recoveredAt > this.pause + CALM_MS
      this.pause = isBack || isCalm ? 0 : clamp(2 * this.pause, EVERY_MS, LONGEST_PAUSE_MS)
      this.recoveredAt = now
      this.recoveryCount.value++
    })
  }
}

const watch = new ServerWatch()
export const { isReachable, recoveryCount, unansweredCount, cutAt, state: serverState } = watch
export const { setServerProbe, expectAnswer, noteAnswer, reportNoAnswer, doubt, askAgain } = watch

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

/** Asks a harmless question: what is sent while it gets no answer would be lost, too. An answer to another one counts. */
export const isServerThere = () => Promise.race([watch.ask(), untilReachable().then(() => true)])

/** The longest time until a failure is drawn. The retry waits as long, or what always fails would retry for ever. */
const LATE_VIEW_MS = 1500

/** The same for views: on a slow phone the failure may be drawn only after the server has answered again. */
export function retryOnceReachableFromView(tryAgain: () => unknown): () => void {
  const isLate = performance.now() - watch.recoveredAt < LATE_VIEW_MS
  const timer = isLate ? setTimeout(run, LATE_VIEW_MS) : undefined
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
