import { Controller } from '../core/Controller'
import { noteBegun } from '../core/layers'
import { onChange } from '../core/onChange'
import { reactive } from '../core/reactive'
import { tr } from '../core/translations'
import { currentVisibility } from '../core/upToDate'
import { browserMicrophone } from '../platform/microphone'
import { AudioPlayerManager, type AudioPlayerState, type PlayerListeners, type PlayOptions } from './AudioPlayerManager'
import { AudioRecorder, type RecorderListeners } from './AudioRecorder'

// One of each for the whole app: two voices at once would be noise.
let recorder: AudioRecorder | null = null
let player: AudioPlayerManager | null = null
const sharedRecorder = () => (recorder ??= new AudioRecorder())
const sharedPlayer = () => (player ??= openPlayer())

function openPlayer() {
  const opened = new AudioPlayerManager()
  browserMicrophone.onRecordedElsewhere = () => void opened.stop()
  return opened
}

export interface VoiceOptions {
  /** The longest recording. Without it, the limit of the page that recorded last holds. */
  maxSeconds?: number
  /** For a page that needs each event, and not only the reactive values of `Voice`. */
  recorder?: RecorderListeners
  player?: PlayerListeners
}

/**
 * Lets a page record and play voice clips. All pages share one recorder and one player: a page that starts one takes it
 * over, and the page that had it becomes idle. What a page still records or plays ends with it. A recording also ends,
 * and is kept, once another page covers its page: nobody would see that it goes on.
 */
export class Voice extends Controller {
  readonly playerState = reactive<AudioPlayerState>('idle')
  /** The file or address that was played last. */
  readonly source = reactive<string | null>(null)
  readonly positionMs = reactive(0)
  readonly durationMs = reactive(0)
  readonly isRecording = reactive(false)
  readonly recordedMs = reactive(0)

  private ownRecorder: RecorderListeners = {
    onState: (state, error) => {
      this.isRecording.value = state === 'recording'
      this.options.recorder?.onState?.(state, error)
    },
    onProgress: (elapsedMs, bytes) => {
      this.recordedMs.value = elapsedMs
      this.options.recorder?.onProgress?.(elapsedMs, bytes)
    },
    onCompleted: (result) => {
      this.recordedMs.value = result.durationMs
      this.options.recorder?.onCompleted?.(result)
    },
  }
  private ownPlayer: PlayerListeners = {
    onState: (state, reason) => {
      this.playerState.value = state
      if (state === 'idle') this.positionMs.value = 0
      this.options.player?.onState?.(state, reason)
    },
    onProgress: (positionMs, durationMs) => {
      this.positionMs.value = positionMs
      this.durationMs.value = durationMs
      this.options.player?.onProgress?.(positionMs, durationMs)
    },
    onNetwork: (event) => this.options.player?.onNetwork?.(event),
  }

  constructor(
    private options: VoiceOptions = {},
    private recorder = sharedRecorder(),
    private player = sharedPlayer(),
  ) {
    super()
    this.own(
      onChange(currentVisibility(), (isSeen) => {
        if (!isSeen && this.isRecorderMine) void this.recorder.interrupt()
      }),
    )
    this.own(() => this.isRecorderMine && this.recorder.dispose())
    this.own(() => this.isPlayerMine && this.player.stopAndReset())
  }

  /** Stops the player and records. Null: it records. Otherwise the reason why it does not. */
  record = async (maxSeconds = this.options.maxSeconds): Promise<string | null> => {
    noteBegun(this.isRecording)
    if (!this.isRecorderMine) await this.recorder.interrupt()
    if (this.isClosed) return tr('当前不在录制状态')
    if (!this.recorder.isBusy) {
      this.player.stopAndReset()
      this.recorder.listeners = this.ownRecorder
      this.recordedMs.value = 0
      if (maxSeconds) this.recorder.maxSeconds = maxSeconds
    }
    return this.recorder.start()
  }

  finishRecording = () => this.recorder.stop()
  cancelRecording = () => this.recorder.cancel()

  play = async (source: string, options?: PlayOptions): Promise<boolean> => {
    if (this.isOtherRecording) return false
    this.player.stopAndReset()
    this.player.listeners = this.ownPlayer
    this.source.value = source
    return this.player.play(source, options)
  }

  pause = () => this.isPlayerMine && this.player.pause()
  resume = async () => this.isPlayerMine && !this.isOtherRecording && this.player.resume()
  stop = () => this.isPlayerMine && this.player.stop()

  /** What a play button does: pause this clip, go on with it, or play it from the start. */
  toggle = (source: string): Promise<boolean> | boolean => {
    const state = source === this.source.peek() ? this.playerState.peek() : 'idle'
    if (state === 'playing') return this.pause()
    if (state === 'paused') return this.resume()
    return state === 'loading' ? this.stop() : this.play(source)
  }

  /** The clip would stand in what another page, or another part of this one, records. */
  private get isOtherRecording() {
    return this.recorder.isBusy && !this.isRecorderMine
  }

  private get isRecorderMine() {
    return this.recorder.listeners === this.ownRecorder
  }
  private get isPlayerMine() {
    return this.player.listeners === this.ownPlayer
  }
}
