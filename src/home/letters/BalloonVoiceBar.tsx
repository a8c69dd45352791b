/*
 * Draws one row that follows a BalloonVoice: its state picks the spinner or the play and pause
 * button, its progress scales the track, and its remaining seconds stand at the end. Playback
 * itself is left to that object; the component only reads its values and passes taps on to it.
 */
import { useEffect, useMemo } from 'preact/hooks'
import { throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import type { HomeBalloonModel } from '../../models/balloon'
import { ImageButton } from '../../ui/AppButton'
import { Spinner } from '../../ui/Spinner'
import { BalloonVoice } from './BalloonVoice'

/** The voice of a letter: play, pause, and the seconds that are left. */
export function BalloonVoiceBar({ letter }: { letter: HomeBalloonModel }) {
  // The voice belongs to this one letter object: a render with another object makes a new
  // BalloonVoice.
  const voice = useMemo(() => new BalloonVoice(letter), [letter])
  // The effect only registers a cleanup, which disposes the old voice when the letter changes or
  // the bar is removed.
  useEffect(() => () => voice.dispose(), [voice])
  const { value: state } = voice.state
  const isPlaying = state === 'playing'
  // The method is passed without its object, so `toggle` must keep working when called as a bare
  // function.
  const tap = () => throttle('balloon_dialog_voice_bar_play_pause', 300, voice.toggle)
  return (
    <div class={`voice-bar ${isPlaying ? 'is-playing' : ''}`}>
      {(voice.isFirst || voice.isLocked.value) && (
        <p class="voice-bar-tip tip-bubble">
          {voice.isFirst ? tr('有人对你说话，听听看') : tr('鉴定音色后，就能听到')}
        </p>
      )}
      {state === 'loading' ? (
        <span class="grid size-32 place-items-center">
          <Spinner size={18} />
        </span>
      ) : (
        <ImageButton
          class="size-32"
          source={`assets/icons/sound_card_${isPlaying ? 'pause' : 'play'}.png`}
          label={isPlaying ? tr('暂停') : tr('播放')}
          onTap={tap}
        />
      )}
      <span class="h-4 flex-1 overflow-hidden rounded-2 bg-white/25">
        <i
          class="voice-bar-track"
          style={{ transform: `scaleX(${voice.progress.value})`, transitionDuration: isPlaying ? '150ms' : '0s' }}
        />
      </span>
      <span class="w-32 text-end font-number text-12 font-semibold">{voice.secondsLeft.value}″</span>
    </div>
  )
}
