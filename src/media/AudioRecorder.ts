import { logError } from '../core/log'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { directories, type FileStore } from '../platform/files'
import { browserMicrophone, type Microphone, type Recording } from '../platform/microphone'
import { deviceNow } from '../platform/serverClock'
import { requestPermission } from '../ui/requestPermission'
import { showToast } from '../ui/toast'

/** Records the person's voice into a file. Pages reach it through their `Voice`. */
export class AudioRecorder {
  state: AudioRecordState = 'idle'
  /** Those of the page that recorded last. */
  listeners: RecorderListeners = {}
  /** A recording ends by itself after this time. Keeps what a page has set until another page sets it. */
  maxSeconds = 300
  private recording: Recording | null = null
  private startedAt = 0
  private filePath = ''
  private isCutOff = false
  private ticker: ReturnType<typeof setInterval> | undefined
  private beginning: Promise<string | null> | null = null
  /** Another one once the last was interrupted. */
  private attempt = {}
  private ending: Promise<RecordingResult> | null = null

  constructor(
    private microphone: Microphone = browserMicrophone,
    private mayRecord: () => Promise<boolean> = askForMicrophone,
    private files: Pick<FileStore, 'write'> = find('Files'),
  ) {}

  /** True while a recording runs or starts. */
  get isBusy() {
    return this.beginning !== null || this.state === 'recording'
  }

  /** Null: it records. Otherwise the reason why it does not. */
  async start(): Promise<string | null> {
    if (this.isBusy) {
      logError(tr('录制已在进行中'), 'audio')
      return tr('录制已在进行中')
    }
    const beginning = this.begin()
    this.beginning = beginning
    const refusal = await beginning
    if (beginning === this.beginning) this.beginning = null
    return refusal
  }

  /**
   * Like `stop`, for what nobody sees any more. What has not begun yet never will: its page may still ask for the
   * microphone, and other pages don't wait for the answer.
   */
  interrupt(): Promise<RecordingResult> {
    this.attempt = {}
    this.beginning = null
    return this.stop()
  }

  /** Ends the recording and saves its file. A second call meanwhile gets the same result. */
  async stop(): Promise<RecordingResult> {
    // The finger may be up before the microphone is open.
    await this.beginning
    const recording = this.takeRecording()
    if (recording) this.ending = this.save(recording)
    return (await this.ending) ?? { filePath: null, errorMessage: tr('当前不在录制状态'), durationMs: 0 }
  }

  /** Ends the recording without saving it. */
  async cancel(): Promise<void> {
    await this.beginning
    const recording = this.takeRecording()
    if (!recording) return
    try {
      await recording.stop()
      this.setState('stopped')
    } catch (error) {
      logError(`取消录制失败: ${error}`, 'audio')
      this.setState('error', `${error}`)
    }
    this.state = 'idle'
  }

  /** Call when the page that listened has closed. */
  dispose() {
    this.listeners = {}
    void this.cancel()
  }

  private async begin(): Promise<string | null> {
    const { attempt } = this
    try {
      const mayRecord = await this.mayRecord()
      if (attempt !== this.attempt) return tr('当前不在录制状态')
      if (!mayRecord) return this.refuse(tr('麦克风权限被拒绝'))
      if (this.microphone.isMuted) {
        showToast(tr('当前闭麦中，请先取消闭麦后操作'))
        return tr('当前房间闭麦中，请先取消闭麦后操作')
      }
      const recording = await this.microphone.record(this.onMicrophoneLost)
      if (attempt !== this.attempt) {
        recording.stop().catch(() => {}) // nobody wants it
        return tr('当前不在录制状态')
      }
      this.isCutOff = false
      this.recording = recording
    } catch (error) {
      logError(`开始录制失败: ${error}`, 'audio')
      return this.refuse(tr('麦克风打不开，请稍后再试'))
    }
    this.startedAt = performance.now()
    this.filePath = `${directories.temporary}/audio_record_${deviceNow()}.aac`
    this.ticker = setInterval(this.tick, TICK_MS)
    this.setState('recording')
    return null
  }

  private refuse(reason: string) {
    this.setState('error', reason)
    return reason
  }

  private onMicrophoneLost = () => {
    if (!this.recording) return
    this.isCutOff = true
    showToast(tr('麦克风断开了，录音到此为止'))
    void this.stop()
  }

  private tick = () => {
    const elapsedMs = Math.round(performance.now() - this.startedAt)
    this.listeners.onProgress?.(elapsedMs, this.recording?.size ?? 0)
    if (elapsedMs >= this.maxSeconds * 1000) void this.stop()
  }

  /** Hands out the running recording once: only one caller can end it. */
  private takeRecording() {
    clearInterval(this.ticker)
    const { recording } = this
    this.recording = null
    return recording
  }

  private async save(recording: Recording): Promise<RecordingResult> {
    const result: RecordingResult = {
      filePath: null,
      errorMessage: null,
      durationMs: Math.round(performance.now() - this.startedAt),
      isCutOff: this.isCutOff,
    }
    try {
      const content = await recording.stop()
      await this.files.write(this.filePath, content)
      result.filePath = this.filePath
      if (content.size === 0) result.errorMessage = tr('录制文件无效')
      this.setState('stopped')
    } catch (error) {
      logError(`停止录制失败: ${error}`, 'audio')
      result.errorMessage = `${error}`
      this.setState('error', result.errorMessage)
    }
    this.listeners.onCompleted?.(result)
    this.state = 'idle'
    this.ending = null
    return result
  }

  private setState(state: AudioRecordState, error: string | null = null) {
    this.state = state
    this.listeners.onState?.(state, error)
  }
}

type AudioRecordState = 'idle' | 'recording' | 'stopped' | 'error'

export interface RecordingResult {
  filePath: string | null
  errorMessage: string | null
  /** How long one hears something. */
  durationMs: number
  /** The microphone was gone before anybody ended the recording. */
  isCutOff?: boolean
}

export interface RecorderListeners {
  onState?(state: AudioRecordState, error: string | null): void
  onProgress?(elapsedMs: number, bytes: number): void
  onCompleted?(result: RecordingResult): void
}

const TICK_MS = 100

const askForMicrophone = () => requestPermission('microphone', { explanation: tr('需要访问您的麦克风以录制音频') })
