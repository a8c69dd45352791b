import { Controller } from '../../core/Controller'
import { computed, type ReadonlySignal, reactive } from '../../core/reactive'

const TURNS_AFTER_MS = 5000
/** Pixels a millisecond: a finger that leaves this fast has thrown the photo on. */
const THROWN = 0.2

const wrap = (at: number, count: number) => ((at % count) + count) % count

/** Photos in a ring. They turn by themselves while they are seen and no finger holds them. */
export class PhotoCarousel extends Controller {
  /** What is in front, counted on beyond the last photo; between two while a finger moves them. */
  readonly at = reactive(0)
  readonly isHeld = reactive(false)
  readonly index = computed(() => wrap(Math.round(this.at.value), this.urls.value.length || 1))
  private stopWaiting = () => {}

  constructor(
    readonly urls: ReadonlySignal<readonly string[]>,
    private isSeen: () => boolean,
  ) {
    super()
    this.waitToTurn()
  }

  /** How far a photo stands to the right of the middle, in widths, when `at` is in front. */
  offsetOf = (photo: number, at: number) => {
    const count = this.urls.value.length
    return wrap(photo - at + count / 2, count) - count / 2
  }

  hold() {
    this.stopWaiting()
    this.isHeld.value = true
  }

  /** The finger has come this far, in widths of a photo. */
  move(way: number) {
    if (this.urls.peek().length > 1) this.at.value -= way
  }

  letGo(speed: number) {
    const at = this.at.peek()
    this.isHeld.value = false
    this.at.value = speed > THROWN ? Math.floor(at) : speed < -THROWN ? Math.ceil(at) : Math.round(at)
    this.waitToTurn()
  }

  private waitToTurn() {
    this.stopWaiting()
    this.stopWaiting = this.later(TURNS_AFTER_MS, () => {
      if (this.isSeen()) this.move(-1)
      this.waitToTurn()
    })
  }
}
