import { Controller } from '../../core/Controller'
import { batch, computed, type ReadonlySignal, reactive } from '../../core/reactive'

/** Widths a millisecond: a finger that leaves this fast has thrown the slide on. */
const THROWN = 0.0006

const wrap = (at: number, count: number) => ((at % count) + count) % count

interface Options {
  /** How long each stands still. */
  restMs?: number
  /** False: something covers them, and they wait. */
  isSeen?: () => boolean
}

/** Photos or banners in a ring. They turn by themselves while they are seen and no finger holds them. */
export class Carousel<T> extends Controller {
  /** What is in front, counted on beyond the last item; between two while a finger moves them. */
  readonly at = reactive(0)
  readonly isHeld = reactive(false)
  readonly index = computed(() => wrap(Math.round(this.at.value), this.items.value.length || 1))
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

  /** The finger has come this far, in widths. */
  move(way: number) {
    if (this.items.peek().length > 1) this.at.value -= way
  }

  /** `speed`: in widths a millisecond. */
  letGo(speed: number) {
    const at = this.at.peek()
    batch(() => {
      this.isHeld.value = false
      this.at.value = speed > THROWN ? Math.floor(at) : speed < -THROWN ? Math.ceil(at) : Math.round(at)
    })
    this.waitToTurn()
  }

  private waitToTurn() {
    const { restMs = 5000, isSeen } = this.options
    this.stopWaiting()
    this.stopWaiting = this.later(restMs, () => {
      if (!isSeen || isSeen()) this.move(-1)
      this.waitToTurn()
    })
  }
}
