import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { onChange } from '../../core/onChange'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { currentVisibility } from '../../core/upToDate'
import type { RecordingResult } from '../../media/AudioRecorder'
import { Voice, type VoiceOptions } from '../../media/Voice'
import { permissions } from '../../platform/permissions'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'

/** `idle`: the text is shown in place of the button. `toDelete`: the finger has left it; lifting it discards all. */
type VoiceInputState = 'idle' | 'ready' | 'recording' | 'toDelete'

const MAX_SECONDS = 60

/** Records a voice message while a button is held, and hands it to `send`. */
export class VoiceInput extends Controller {
  readonly state = reactive<VoiceInputState>('idle')
  private readonly voice = this.own(
    this.openVoice({
      maxSeconds: MAX_SECONDS,
      recorder: {
        onState: (state, error) => {
          if (state === 'error') this.endRecording()
          if (!error) return
          logError(`Audio recording error: ${error}`, 'chat')
          showToast(error)
        },
        onCompleted: (result) => this.onRecorded(result),
      },
    }),
  )
  private isFingerDown = false
  /** What was heard until the microphone was gone. The finger still decides what becomes of it. */
  private cutOff: RecordingResult | null = null
  readonly seconds = computed(() => Math.floor(this.voice.recordedMs.value / 1000))
  /** From 0 to 1: how much of the longest time is used up. */
  readonly progress = computed(() => this.voice.recordedMs.value / 1000 / MAX_SECONDS)

  constructor(
    private send: (file: string, seconds: number) => void,
    private openVoice = (options: VoiceOptions) => new Voice(options),
  ) {
    super()
    // What was begun is not meant to be sent from behind another page.
    this.own(onChange(currentVisibility(), (isSeen) => isSeen || this.discard()))
  }

  /** Starts to record. Whoever is first asked for the microphone has to press again. */
  press = async () => {
    if (this.state.peek() !== 'ready') return
    const isHeld = this.latest('press')
    if ((await permissions.status('microphone')) !== 'granted') {
      return void requestPermission('microphone', { explanation: tr('需要访问您的麦克风以录制音频') })
    }
    if (!isHeld()) return this.tellTooShort()
    if ((await this.voice.record()) !== null) return
    if (isHeld()) {
      this.isFingerDown = true
      this.state.value = 'recording'
    } else {
      void this.voice.cancelRecording()
      this.tellTooShort()
    }
  }

  // A short tap would otherwise seem to do nothing.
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
    this.isFingerDown = false
    if (this.state.peek() !== 'recording') return this.discard()
    if (this.cutOff) this.onRecorded(this.cutOff)
    else void this.voice.finishRecording()
  }

  discard = () => {
    this.latest('press')
    this.isFingerDown = false
    if (this.state.peek() !== 'recording' && this.state.peek() !== 'toDelete') return
    this.endRecording()
    void this.voice.cancelRecording()
  }

  private endRecording() {
    this.cutOff = null
    if (this.state.peek() !== 'idle') this.state.value = 'ready'
  }

  // Also called when the time is over: if the finger has left the button by then, nothing is sent.
  private onRecorded(result: RecordingResult) {
    if (result.isCutOff && this.isFingerDown) return void (this.cutOff = result)
    const { filePath, errorMessage, durationMs } = result
    const isWanted = this.state.peek() === 'recording'
    this.endRecording()
    const seconds = Math.min(MAX_SECONDS, Math.floor(durationMs / 1000))
    if (!isWanted || !filePath || errorMessage) return
    if (seconds >= 1) this.send(filePath, seconds)
    else this.tellTooShort()
  }
}
