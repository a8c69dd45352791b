type Numbers = { readonly [name: string]: number }

/** The time in which the remaining distance shrinks to a third. */
export const GLIDE_MS = 80

/** Animates numbers towards a goal, a little nearer with each frame. The goal may change meanwhile. */
export class Glide<T extends Numbers> {
  /** The numbers as they are drawn now. */
  now: T | null = null
  private goal: T | null = null
  private frame = 0
  private lastMs = 0
  private endsMs = 0

  constructor(
    private draw: (now: T) => void,
    private ms = GLIDE_MS,
  ) {}

  jump(to: T) {
    this.dispose()
    this.now = to
    this.draw(to)
  }

  go(to: T) {
    if (!this.now) return this.jump(to)
    this.goal = to
    this.endsMs = performance.now() + 7 * this.ms
    if (this.frame) return
    this.lastMs = performance.now()
    this.frame = requestAnimationFrame(this.step)
  }

  dispose() {
    cancelAnimationFrame(this.frame)
    this.frame = 0
  }

  private step = (ms: number) => {
    const [now, goal] = [this.now!, this.goal!]
    if (ms > this.endsMs) return this.jump(goal)
    const part = 1 - Math.exp(-Math.max(0, ms - this.lastMs) / this.ms)
    this.lastMs = ms
    this.now = Object.fromEntries(
      Object.keys(goal).map((name) => [name, now[name]! + (goal[name]! - now[name]!) * part]),
    ) as T
    this.draw(this.now)
    this.frame = requestAnimationFrame(this.step)
  }
}
