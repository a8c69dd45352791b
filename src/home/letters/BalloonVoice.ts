import { refreshMyConfig } from '../../account/ownUser'
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { computed } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { Voice } from '../../media/Voice'
import type { HomeBalloonModel } from '../../models/balloon'
import { showLoading } from '../../ui/loading'
import { showVoiceAssessmentGate } from './showVoiceAssessmentGate'
import { isVoiceAssessed, openVoiceAssessment } from './voiceAssessment'

/** A letter that was spoken. The first one is a present; for the next ones one's own voice is tested once. */
export class BalloonVoice extends Controller {
  readonly isPresent = !LocalStore.get('has_show_audio_balloon_play_guide')
  private readonly voice = this.own(
    new Voice({
      player: { onState: (state) => void (state === 'stopped' && trackEvent('hot_balloon_voice_play_end')) },
    }),
  )
  readonly state = this.voice.playerState
  readonly isLocked = computed(() => !this.isPresent && !isVoiceAssessed())
  private readonly wholeMs = computed(() =>
    Math.max(1, this.voice.durationMs.value || this.letter.audioDuration * 1000),
  )
  /** From 0 to 1. */
  readonly share = computed(() => Math.min(1, this.voice.positionMs.value / this.wholeMs.value))
  readonly secondsLeft = computed(() => Math.ceil((this.wholeMs.value * (1 - this.share.value)) / 1000))

  constructor(private letter: HomeBalloonModel) {
    super()
    if (this.isPresent) LocalStore.put('has_show_audio_balloon_play_guide', true)
    if (!this.isLocked.peek()) this.playFromStart()
    else this.later(0, this.askForAssessment)
  }

  toggle = () => {
    if (this.isLocked.peek()) void this.askForAssessment()
    else void this.voice.toggle(this.letter.audio)
  }

  private playFromStart() {
    trackEvent('hot_balloon_voice_play')
    void this.voice.play(this.letter.audio)
  }

  /** Whoever has been tested hears the letter as soon as they are back. */
  private askForAssessment = async () => {
    trackEvent('hot_balloon_voice_identification_show')
    if (!(await showVoiceAssessmentGate()) || this.isClosed) return
    trackEvent('hot_balloon_voice_identification_page_click')
    await openVoiceAssessment()
    await showLoading(refreshMyConfig, this)
    if (!this.isClosed && !this.isLocked.peek()) this.playFromStart()
  }
}
