import { Controller } from '../../core/Controller'
import { noteBegun } from '../../core/layers'
import { computed, type Reactive, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import type { RecordingResult } from '../../media/AudioRecorder'
import { Voice } from '../../media/Voice'
import { ApiResponse } from '../../net/ApiResponse'
import { uploadSoundFile } from '../../net/uploads'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'

/** Records one's own voice, plays it, and hands it in. Until then the one that was handed in before is played. */
export class VoiceDraft extends Controller {
  readonly recording = reactive<RecordingResult | null>(null)
  private readonly voice = this.own(
    new Voice({
      maxSeconds: LONGEST_S,
      recorder: {
        onState: (_, error) => {
          if (error) showToast(error)
        },
        onCompleted: (result) => {
          if (result.errorMessage) showToast(result.errorMessage)
          else if (result.durationMs < this.limits.leastSeconds * 1000) showToast(tr('录音被打断，太短了，没有保留'))
          else this.recording.value = result
        },
      },
    }),
  )
  private readonly isPlaying = computed(() => ['loading', 'playing'].includes(this.voice.playerState.value))
  readonly mode = computed<VoiceButtonMode>(() => {
    if (this.voice.isRecording.value) return 'stop'
    if (this.isPlaying.value) return 'progress'
    return this.recording.value || this.stored.value ? 'play' : 'record'
  })
  readonly seconds = computed(() => {
    if (this.voice.isRecording.value) return Math.floor(this.voice.recordedMs.value / 1000)
    return this.recordedSeconds || (this.stored.value?.seconds ?? 0)
  })
  /** From 0 to 1: how much of the longest voice has been said, or heard. */
  readonly progress = computed(() => {
    const ms = this.voice.isRecording.value ? this.voice.recordedMs.value : this.voice.positionMs.value
    return ms / 1000 / LONGEST_S
  })

  constructor(
    readonly stored: Reactive<StoredVoice | null>,
    private limits: Limits,
  ) {
    super()
  }

  private get recordedSeconds() {
    return Math.min(LONGEST_S, Math.floor((this.recording.value?.durationMs ?? 0) / 1000))
  }

  tap = () => {
    noteBegun(this.recording)
    if (this.mode.peek() === 'record') return void this.voice.record()
    if (this.mode.peek() === 'stop') {
      if (this.seconds.peek() < this.limits.leastSeconds) showToast(this.limits.tooShort)
      else void this.voice.finishRecording()
      return
    }
    const source = this.recording.peek()?.filePath ?? this.stored.peek()?.url
    if (source) void this.voice.toggle(source)
  }

  /** Clears the way for a new recording. Others go on hearing the old one until the new one is handed in. */
  recordAgain = () => {
    this.recording.value = null
    this.forgetStored()
  }

  /** Drops the voice that was handed in before, but not a new recording. */
  forgetStored() {
    this.voice.stop()
    this.stored.value = null
  }

  /** Uploads the recording, and submits its address. Resolves to null if that failed; the recording stays. */
  handIn = <T>(submit: (url: string, seconds: number) => Promise<ApiResponse<T>>) => {
    const { filePath } = this.recording.peek()!
    const seconds = this.recordedSeconds
    return runAction(this, async () => {
      const upload = await uploadSoundFile(filePath!, { signal: this.signal })
      if (upload.data) return submit(upload.data, seconds)
      return new ApiResponse<T>({ status: 'error', message: tr('音频上传失败') })
    })
  }
}

const LONGEST_S = 60

export interface StoredVoice {
  url: string
  seconds: number
}

interface Limits {
  leastSeconds: number
  /** The toast for who stops before. */
  tooShort: string
}

/** What the round button does next. */
export type VoiceButtonMode = 'record' | 'stop' | 'play' | 'progress'
