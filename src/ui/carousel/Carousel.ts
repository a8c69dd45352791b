import { Controller } from '../../core/Controller'
import { batch, computed, type ReadonlySignal, reactive } from '../../core/reactive'

/** In widths a millisecond: let go this fast, a slide goes on to the next, however far it came. */
const FLING_SPEED = 0.0006

const wrap = (at: number, count: number) => ((at % count) + count) % count

interface Options {
  /** How long each item stays. */
  restMs?: number
  /** False while something covers the carousel: it does not turn then. */
  isSeen?: () => boolean
}

/** Photos or banners in a ring, which turns by itself while it can be seen and no finger holds it. */
export class Carousel<T> extends Controller {
  /** The item in front, counted on beyond the last one: 3.5 is half-way between two. `index` stays within the items. */
  readonly at = reactive(0)
  readonly isHeld = reactive(false)
  readonly index = computed(() => wrap(Math.round(this.at.value), this.items.value.length || 1))
  /** Keys stand on it: what is read out must not turn away meanwhile. */
  isRead = false
  private stopWaiting = () => {}

  constructor(
    readonly items: ReadonlySignal<readonly T[]>,
    private options: Options = {},
  ) {
    super()
    this.waitToTurn()
  }

  /** How far an item stands to the right of the middle, in widths, when `at` is in front. */
  offsetOf = (item: number, at: number) => {
    const count = this.items.value.length
    return wrap(item - at + count / 2, count) - count / 2
  }

  hold() {
    this.stopWaiting()
    this.isHeld.value = true
  }

  /** `distance`: how far the finger has moved to the right, in widths. */
  move(distance: number) {
    if (this.items.peek().length > 1) this.at.value -= distance
  }

  /** `speed`: in widths a millisecond. */
  letGo(speed: number) {
    const at = this.at.peek()
    batch(() => {
      this.isHeld.value = false
      this.at.value = speed > FLING_SPEED ? Math.floor(at) : speed < -FLING_SPEED ? Math.ceil(at) : Math.round(at)
    })
    this.waitToTurn()
  }

  /** Turns to the next item, or with -1 to the one before. */
  turn(by: 1 | -1) {
    this.hold()
    this.move(-by)
    this.letGo(0)
  }

  private waitToTurn() {
    const { restMs = 5000, isSeen } = this.options
    this.stopWaiting()
    this.stopWaiting = this.later(restMs, () => {
      if (!this.isRead && (!isSeen || isSeen())) this.move(-1)
      this.waitToTurn()
    })
  }
}
