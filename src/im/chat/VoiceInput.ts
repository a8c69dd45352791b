import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import type { RecordingResult } from '../../media/AudioRecorder'
import { Voice, type VoiceOptions } from '../../media/Voice'
import { permissions } from '../../platform/permissions'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'

/** `idle`: one writes. `ready`: one may speak. `toDelete`: the finger has left the button, and lets go of what was said. */
export type VoiceInputState = 'idle' | 'ready' | 'recording' | 'toDelete'

export const LONGEST_VOICE_S = 60

/** The button that one holds to speak. */
export class VoiceInput extends Controller {
  readonly state = reactive<VoiceInputState>('idle')
  private readonly voice = this.own(
    this.openVoice({
      maxSeconds: LONGEST_VOICE_S,
      recorder: {
        onState: (state, error) => {
          if (error) logError(`Audio recording error: ${error}`, 'chat')
          if (state === 'error') this.rest()
        },
        onCompleted: (result) => this.take(result),
      },
    }),
  )
  readonly seconds = computed(() => Math.floor(this.voice.recordedMs.value / 1000))
  /** From 0 to 1: how much of the longest voice is used up. */
  readonly share = computed(() => this.voice.recordedMs.value / 1000 / LONGEST_VOICE_S)

  constructor(
    private send: (file: string, seconds: number) => void,
    private openVoice = (options: VoiceOptions) => new Voice(options),
  ) {
    super()
  }

  /** Records as long as the finger stays. Who is asked for the microphone first presses again. */
  press = async () => {
    if (this.state.peek() !== 'ready') return
    const isHeld = this.latest('press')
    if ((await permissions.status('microphone')) !== 'granted') {
      return void requestPermission('microphone', { explanation: tr('需要访问您的麦克风以录制音频') })
    }
    if (!isHeld()) return this.tellTooShort()
    if ((await this.voice.record()) !== null) return
    if (isHeld()) this.state.value = 'recording'
    else {
      void this.voice.cancelRecording()
      this.tellTooShort()
    }
  }

  // Whoever only tapped would wait for something to happen.
  private tellTooShort() {
    if (!this.isClosed) showToast(tr('说话时间太短'))
  }

  move = (isOnButton: boolean) => {
    if (this.state.peek() === 'recording' || this.state.peek() === 'toDelete') {
      this.state.value = isOnButton ? 'recording' : 'toDelete'
    }
  }

  release = () => {
    this.latest('press')
    if (this.state.peek() === 'recording') void this.voice.finishRecording()
    else this.discard()
  }

  discard = () => {
    this.latest('press')
    if (this.state.peek() !== 'recording' && this.state.peek() !== 'toDelete') return
    this.rest()
    void this.voice.cancelRecording()
  }

  private rest() {
    if (this.state.peek() !== 'idle') this.state.value = 'ready'
  }

  // Also when the time is over: what the finger has left by then is not sent.
  private take({ filePath, errorMessage, durationMs }: RecordingResult) {
    const isWanted = this.state.peek() === 'recording'
    this.rest()
    const seconds = Math.min(LONGEST_VOICE_S, Math.floor(durationMs / 1000))
    if (!isWanted || !filePath || errorMessage) return
    if (seconds >= 1) this.send(filePath, seconds)
    else this.tellTooShort()
  }
}
