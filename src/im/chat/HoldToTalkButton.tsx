import { useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { VoiceInput } from './VoiceInput'

/** Records a voice message while it is held, by a finger or by the space bar. Stands in place of the text. */
export function HoldToTalkButton({ voice }: { voice: VoiceInput }) {
  const isReady = voice.state.value === 'ready'
  const isByKey = useRef(false)
  const hearKey = (event: KeyboardEvent) => {
    if (event.key !== ' ') return
    event.preventDefault()
    const isDown = event.type === 'keydown'
    if (isDown === isByKey.current) return // repeated while it is held
    isByKey.current = isDown
    if (isDown) void voice.press()
    else voice.release()
  }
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
      onKeyDown={hearKey}
      onKeyUp={hearKey}
      onBlur={() => {
        if (isByKey.current) voice.discard()
        isByKey.current = false
      }}
    >
      {isReady ? tr('按住说话') : tr('松开发送')}
    </button>
  )
}
