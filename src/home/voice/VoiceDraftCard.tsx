/*
 * Draws the state of a VoiceDraft and sends taps back to it. The card holds no state of its own:
 * mode, seconds and progress are read from the draft while rendering, and the round button calls
 * the draft's tap, which decides by the same mode what to do. The page around it supplies the
 * words, the review state and an optional button beside.
 */
import './voiceDraft.css'
import type { ComponentChildren } from 'preact'
import { screenWidthScale } from '../../core/device'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { ArcProgress } from '../../ui/ArcProgress'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import type { VoiceButtonMode, VoiceDraft } from './VoiceDraft'

interface Props {
  draft: VoiceDraft
  /** What the round button is called in each state. */
  labels: Partial<Record<VoiceButtonMode, string>>
  /** The stored voice has passed its review, and can be recorded anew. */
  isApproved: boolean
  /** Stands beside the button. */
  action?: ComponentChildren
  /** Says what the voice is for. */
  children: ComponentChildren
}

/**
 * Used for states that the page gives no label for.
 */
const LABELS: Record<VoiceButtonMode, AppText> = {
  record: '点击进行声音录制',
  stop: '点击停止录制',
  play: '播放',
  progress: '暂停',
}

/** The card to record one's own voice, and to hear it. */
export function VoiceDraftCard({ draft, labels, isApproved, action, children }: Props) {
  const { value: mode } = draft.mode
  const label = labels[mode] ?? tr(LABELS[mode])
  // While recording, nothing can be started anew. Otherwise a fresh recording can be replaced, but
  // a stored voice only once it is approved, because recordAgain also clears the stored one.
  const mayRepeat = mode !== 'stop' && (isApproved || draft.recording.value !== null)
  // The arc runs from 1.3π to 1.7π, with its middle at 1.5π. It measures against the longest
  // voice, not the present one: a 12 s voice heard to its end fills 0.2 of it. Empty spans take
  // the place of absent side buttons, so the row keeps three children.
  return (
    <section class="voice-card">
      <div class="voice-words text-center">{children}</div>
      <div class="voice-hill">
        <ArcProgress
          value={draft.progress.value}
          size={583 * screenWidthScale()}
          startAngle={1.3 * Math.PI}
          sweepAngle={0.4 * Math.PI}
        />
      </div>
      <p class="voice-seconds">{draft.seconds.value}s</p>
      <div class="voice-controls">
        {mayRepeat ? <SmallButton icon="audio_reset" label={tr('重录')} onTap={draft.recordAgain} /> : <span />}
        <AppButton class="voice-button flex-col" label={label} onTap={draft.tap}>
          <span class={`voice-round is-${mode}`}>
            {mode === 'progress' ? (
              <PartyLiveTag size={40} />
            ) : (
              <AppImage source={`assets/icons/audio_${mode}.png`} width={44} height={44} />
            )}
          </span>
          {label}
        </AppButton>
        {action ?? <span />}
      </div>
    </section>
  )
}

export const SmallButton = ({ icon, label, onTap }: { icon: string; label: string; onTap: () => unknown }) => (
  <AppButton class="flex-col gap-8 text-12" onTap={onTap}>
    <span class="grid size-52 place-items-center rounded-full bg-[#f0eef8]">
      <AppImage source={`assets/icons/${icon}.png`} width={24} height={24} />
    </span>
    {label}
  </AppButton>
)
