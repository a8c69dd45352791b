import { tr } from '../../core/translations'
import type { VoiceInput } from './VoiceInput'

/** Records a voice message while it is held. Stands in place of the text. */
export function HoldToTalkButton({ voice }: { voice: VoiceInput }) {
  const isReady = voice.state.value === 'ready'
  return (
    <button
      type="button"
      class="h-40 min-w-0 flex-1 touch-none text-14 font-medium"
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture(event.pointerId)
        void voice.press()
      }}
      onPointerMove={({ currentTarget, clientX: x, clientY: y }) => {
        const { left, right, top, bottom } = currentTarget.getBoundingClientRect()
        voice.move(x >= left && x <= right && y >= top && y <= bottom)
      }}
      onPointerUp={voice.release}
      onPointerCancel={voice.discard}
      onContextMenu={(event) => event.preventDefault()}
    >
      {isReady ? tr('按住说话') : tr('松开发送')}
    </button>
  )
}
