import { Countdown } from '../../core/Countdown'
import { computed, reactive } from '../../core/reactive'

/** Counts down to a room's free gift. */
export class FreeGiftCountdown extends Countdown {
  private readonly target = reactive(0)
  /** From 0 to 1; 0 also while nothing runs. */
  readonly progress = computed(() => (this.seconds.value > 0 ? 1 - this.seconds.value / this.target.value : 0))

  override start(seconds: number) {
    this.target.value = seconds
    super.start(seconds)
  }
}
