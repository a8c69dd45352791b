import { useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import type { VoiceInput } from './VoiceInput'

/** Records a voice message while it is held, by a finger or by the space bar. Stands in place of the text. */
export function HoldToTalkButton({ voice }: { voice: VoiceInput }) {
  const isReady = voice.state.value === 'ready'
  const isByKey = useRef(false)
  /** The finger that holds it. What another one does here must not end the recording. */
  const finger = useRef(0)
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
        if (voice.state.peek() !== 'ready') return
        finger.current = event.pointerId
        event.currentTarget.setPointerCapture(event.pointerId)
        void voice.press()
      }}
      onPointerMove={({ currentTarget, pointerId, clientX: x, clientY: y }) => {
        if (pointerId !== finger.current) return
        const { left, right, top, bottom } = currentTarget.getBoundingClientRect()
        voice.move(x >= left && x <= right && y >= top && y <= bottom)
      }}
      onPointerUp={({ pointerId }) => pointerId === finger.current && voice.release()}
      onPointerCancel={({ pointerId }) => pointerId === finger.current && voice.discard()}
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
