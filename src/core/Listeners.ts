import { logError } from './log'

/** Whoever wants to hear of something. One that throws is logged, and the others still hear of it. */
export class Listeners<Listener> {
  private all = new Set<Listener>()

  constructor(
    private failure = 'A listener failed',
    private tag?: string,
  ) {}

  /** Returns what removes the listener. */
  add(listener: Listener): () => void {
    this.all.add(listener)
    return () => this.all.delete(listener)
  }

  tell(say: (listener: Listener) => void) {
    for (const listener of [...this.all]) {
      try {
        say(listener)
      } catch (error) {
        logError(`${this.failure}: ${error}`, this.tag)
      }
    }
  }
}
