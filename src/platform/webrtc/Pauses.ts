const FIRST_MS = 500
const LONGEST_MS = 8000
/** Whoever has asked for nothing for this long begins anew. */
const CALM_MS = 10_000

interface Pause {
  ms: number
  until: number
  waiting?: ReturnType<typeof setTimeout>
}

/**
 * Lets each listener begin one connection at a time, with a pause before the next that grows while they ask on. A browser
 * has a few hundred, and frees none that was closed while it opened: one listener could use them up, and nobody would
 * hear the speaker any more.
 */
export class Pauses {
  private pauses = new Map<string, Pause>()

  /** Runs `work` now or after the pause. Of what comes during a pause only the last counts. */
  run(listener: string, work: () => void) {
    const now = performance.now()
    const pause = this.pauses.get(listener) ?? { ms: 0, until: Number.NEGATIVE_INFINITY }
    this.pauses.set(listener, pause)
    clearTimeout(pause.waiting)
    if (now < pause.until) {
      pause.waiting = setTimeout(() => this.run(listener, work), pause.until - now)
      return
    }
    pause.ms = now - pause.until < CALM_MS ? Math.min(2 * pause.ms, LONGEST_MS) : FIRST_MS
    pause.until = now + pause.ms
    work()
  }

  /** Drops what waits, and begins anew. */
  end() {
    for (const { waiting } of this.pauses.values()) clearTimeout(waiting)
    this.pauses.clear()
  }
}
