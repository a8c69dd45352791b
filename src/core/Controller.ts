/** Cleans up: another controller, or a function that undoes what was opened. */
export type End = { dispose(): void } | (() => void)

/** The state of a page, a sheet, a room or a login. Its end cleans up all that it owns. */
export abstract class Controller {
  /** How many are open. Tests check that none is left. */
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

  /** Cleans `end` up when this controller ends, newest first, or at once if it has ended already. */
  protected own<T extends End>(end: T): T {
    if (this.hasEnded) finish(end)
    else this.ends.push(end)
    return end
  }

  /**
   * Starts `job` anew. The function that it gives is true until the next start of the same job, or the end of this
   * controller: `if (fresh()) …` drops late answers.
   */
  protected latest(job: string): () => boolean {
    const round = (this.rounds.get(job) ?? 0) + 1
    this.rounds.set(job, round)
    return () => !this.hasEnded && this.rounds.get(job) === round
  }

  /** Runs after `ms` unless the controller has ended; 0 means after the next frame. Call the result to cancel. */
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

  /** Gives a function that has `run` done after `ms`: once, however often it is called until then. */
  protected gathered(ms: number, run: () => void): () => void {
    let isWaiting = false
    return () => {
      if (isWaiting) return
      isWaiting = true
      this.later(ms, () => {
        isWaiting = false
        run()
      })
    }
  }

  dispose(): void {
    if (this.hasEnded) return
    this.hasEnded = true
    Controller.open--
    while (this.ends.length > 0) finish(this.ends.pop()!)
  }
}

/** One that throws must not keep the others from ending: its error is thrown later. */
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
