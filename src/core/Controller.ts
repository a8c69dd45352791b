/** What a controller ends: another controller, or a function that undoes what was opened. */
export type End = { dispose(): void } | (() => void)

/** Whatever has a life of its own: a page, a sheet, a room, a session. */
export abstract class Controller {
  /** How many stand now. Tests look at it: each opened page must end. */
  static open = 0

  private ends: End[] = []
  private rounds = new Map<string, number>()
  private hasEnded = false
  private ending: AbortController | null = null

  constructor() {
    Controller.open++
  }

  get isClosed(): boolean {
    return this.hasEnded
  }

  /** Aborted when this controller ends: for work that can be cut short, such as an upload. */
  get signal(): AbortSignal {
    if (!this.ending) {
      const ending = new AbortController()
      this.ending = ending
      this.own(() => ending.abort())
    }
    return this.ending.signal
  }

  /** Ends `end` with this controller, newest first. What comes too late ends at once. */
  protected own<T extends End>(end: T): T {
    if (this.hasEnded) finish(end)
    else this.ends.push(end)
    return end
  }

  /** Starts a new round of `job`. The answer tells whether this round still counts: `if (fresh()) …` after a wait. */
  protected latest(job: string): () => boolean {
    const round = (this.rounds.get(job) ?? 0) + 1
    this.rounds.set(job, round)
    return () => !this.hasEnded && this.rounds.get(job) === round
  }

  /** Runs later unless the controller has ended by then; 0 means after the first frame. The answer cancels it. */
  protected later(ms: number, run: () => void): () => void {
    let isWaiting = true
    const cancel = () => {
      isWaiting = false
      clearTimeout(timer)
      this.ends = this.ends.filter((end) => end !== cancel)
    }
    const fire = () => {
      if (!isWaiting) return
      cancel()
      run()
    }
    let timer = ms > 0 || typeof requestAnimationFrame === 'undefined' ? setTimeout(fire, ms) : undefined
    if (timer === undefined) requestAnimationFrame(() => isWaiting && (timer = setTimeout(fire)))
    return this.own(cancel)
  }

  dispose(): void {
    if (this.hasEnded) return
    this.hasEnded = true
    Controller.open--
    while (this.ends.length > 0) finish(this.ends.pop()!)
  }
}

/** One that fails keeps none of the others alive: it is reported, and they end all the same. */
function finish(end: End) {
  try {
    if ('dispose' in end) end.dispose()
    else end()
  } catch (error) {
    queueMicrotask(() => {
      throw error
    })
  }
}
