/*
 * Plays one voice card and derives what a button needs from the voice's state and position. The
 * card comes in as a signal, so a replaced card changes the duration and the next url without a
 * new player. Voice and layer listener are owned, so they end with this controller.
 */
import { Controller } from '../../core/Controller'
import { cappedCount } from '../../core/cappedCount'
import { onLayerOpened } from '../../core/layers'
import { computed, type ReadonlySignal } from '../../core/reactive'
import { tr } from '../../core/translations'
import { Voice } from '../../media/Voice'
import type { SoundCardModel } from '../../models/user'
import { showToast } from '../../ui/toast'

/** Plays somebody's voice card, and falls silent when another page opens. */
export class SoundCardPlayer extends Controller {
  private readonly voice = this.own(
    new Voice({
      player: {
        onState: (_, reason) => {
          if (reason) showToast(tr('播放失败'))
        },
      },
    }),
  )
  /**
   * Loading counts as on, so the button offers a pause before the sound starts.
   */
  readonly isOn = computed(() => ['loading', 'playing'].includes(this.voice.playerState.value))
  /**
   * With a duration of 12 and a position of 3400 ms, 12 - 3 = 9 goes into the cap. The callback
   * reads `duration`, declared below, so it must not run during construction.
   */
  readonly secondsLeft = computed(() =>
    cappedCount(this.duration.value - Math.floor(this.voice.positionMs.value / 1000), 999),
  )
  private readonly duration = computed(() => this.card.value?.duration ?? 0)

  constructor(readonly card: ReadonlySignal<SoundCardModel | null>) {
    super()
    this.own(onLayerOpened(() => this.voice.stop()))
  }

  toggle = () => {
    const url = this.card.peek()?.url
    if (url) void this.voice.toggle(url)
  }
}
