/*
 * Plays the voice of one letter and tells its progress, or holds it back behind a voice test.
 * Creating it starts playback at once or, when locked, offers the test; a later toggle takes the
 * same two ways. The lock depends on a stored flag, which the first instance sets, and on the
 * result of the test.
 */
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

/** Plays a spoken letter. Everybody hears the first one; the others are locked until one's own voice was tested. */
export class BalloonVoice extends Controller {
  /**
   * Read before the constructor body sets the same flag; in the other order even the first letter
   * would be locked.
   */
  readonly isFirst = !LocalStore.get('has_show_audio_balloon_play_guide')
  private readonly voice = this.own(
    new Voice({
      player: {
        onState: (state) => {
          if (state === 'stopped') trackEvent('hot_balloon_voice_play_end')
        },
      },
    }),
  )
  readonly state = this.voice.playerState
  readonly isLocked = computed(() => !this.isFirst && !isVoiceAssessed())
  /**
   * The letter's own length in seconds serves until the player knows the real one. The minimum of
   * 1 keeps the division for progress from dividing by zero.
   */
  private readonly totalMs = computed(() =>
    Math.max(1, this.voice.durationMs.value || this.letter.audioDuration * 1000),
  )
  /** From 0 to 1. */
  readonly progress = computed(() => Math.min(1, this.voice.positionMs.value / this.totalMs.value))
  /**
   * Rounded up: at 2500 of 9000 ms, 6.5 seconds are left and 7 is shown.
   */
  readonly secondsLeft = computed(() => Math.ceil((this.totalMs.value * (1 - this.progress.value)) / 1000))

  constructor(private letter: HomeBalloonModel) {
    super()
    if (this.isFirst) LocalStore.put('has_show_audio_balloon_play_guide', true)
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

  /** Offers the test. After it the letter plays at once. */
  private askForAssessment = async () => {
    trackEvent('hot_balloon_voice_identification_show')
    if (!(await showVoiceAssessmentGate()) || this.isClosed) return
    trackEvent('hot_balloon_voice_identification_page_click')
    await openVoiceAssessment()
    // The lock reads the result of the test, so it is fetched before the check below, which stays
    // silent if the test was not completed.
    await showLoading(refreshMyConfig, this)
    if (!this.isClosed && !this.isLocked.peek()) this.playFromStart()
  }
}
