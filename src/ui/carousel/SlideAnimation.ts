const EASING = 'cubic-bezier(0.4, 0, 0.2, 1)'

/**
 * Moves the slides of a carousel. The browser animates them by itself: a room's banners turn all day, and moved by
 * script they would keep the page busy half of that time.
 */
export class SlideAnimation {
  private from = 0
  private to = 0
  private moves: Animation[] = []

  constructor(
    private stage: () => HTMLElement | null,
    /** How far an item stands to the right of the middle, in widths, when `at` is in front. */
    private offsetOf: (item: number, at: number) => number,
  ) {}

  /** Starts from wherever the slides are, also in the middle of another move. */
  moveTo(to: number, ms: number) {
    this.from = this.now
    this.to = to
    for (const move of this.moves) move.cancel()
    const slides = [...(this.stage()?.children ?? [])] as HTMLElement[]
    this.moves = slides.flatMap((slide, item) => this.move(slide, item, ms) ?? [])
  }

  private get now(): number {
    const part = this.moves[0]?.effect?.getComputedTiming().progress ?? 1
    return this.from + (this.to - this.from) * part
  }

  private move(slide: HTMLElement, item: number, ms: number): Animation | null {
    const half = (this.to - this.from) / 2
    // Half-way, nobody can take the ring's last slide for its first.
    const offset = this.offsetOf(item, this.from + half)
    const [begin, end] = [offset + half, offset - half].map((widths) => `translateX(${widths * 100}%)`)
    slide.style.transform = end!
    const isSeen = Math.abs(offset) < 1 + Math.abs(half)
    if (ms === 0 || half === 0 || !isSeen) return null
    return slide.animate({ transform: [begin!, end!] }, { duration: ms, easing: EASING })
  }
}
