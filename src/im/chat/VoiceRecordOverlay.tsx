/*
 * Draws a round badge at the bottom of the chat from the state of a `VoiceInput`, which it reads
 * and never changes. That state picks the colours, the icon and the hint together, while the
 * seconds and the arc around the badge come from the same object. Touches pass through the overlay
 * to what lies beneath it.
 */
import { tr } from '../../core/translations'
import { ArcProgress } from '../../ui/ArcProgress'
import { AppImage } from '../../ui/picture/AppImage'
import { ShineSweepEffect } from '../../ui/ShineSweepEffect'
import type { VoiceInput } from './VoiceInput'

/** Shown while a voice message is recorded: its length, and how to cancel. */
export function VoiceRecordOverlay({ voice }: { voice: VoiceInput }) {
  const state = voice.state.value
  if (state !== 'recording' && state !== 'toDelete') return null
  // Past the check above only two states are left, so one boolean tells them apart. False means
  // that letting go now discards the recording, as the hint at the end says.
  const isKept = state === 'recording'
  return (
    <div class="pointer-events-none absolute inset-x-0 bottom-0 flex h-300 flex-col items-center justify-end gap-26 bg-linear-to-b from-transparent to-page to-75% pb-24">
      <div class="relative size-91">
        <ShineSweepEffect color="#ff730080" size={20} isRepeated class="size-91 rounded-full">
          <div
            class={`flex size-full flex-col items-center justify-center rounded-full transition-colors ${isKept ? 'bg-[#ffdcea] text-page' : 'bg-danger'}`}
          >
            <AppImage
              source={`assets/icons/im/chat_audio_${isKept ? 'recording' : 'record_delete'}.png`}
              width={32}
              height={32}
            />
            <span class="font-number text-16">{voice.seconds}″</span>
          </div>
        </ShineSweepEffect>
        <div class="absolute inset-0">
          <ArcProgress value={voice.progress.value} size={91} />
        </div>
      </div>
      <p class="text-16 text-white/60">{isKept ? tr('上滑取消') : tr('松手取消')}</p>
    </div>
  )
}
