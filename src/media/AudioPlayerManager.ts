import { clamp } from '../core/clamp'
import { find } from '../core/services'
import { BrowserClip, type Clip, type ClipEvent, type ClipFailure } from '../platform/BrowserClip'
import type { FileStore } from '../platform/files'
import { watchSilence } from '../platform/watchSilence'

/** Plays the app's voice clips, one at a time. Pages reach it through their `Voice`. */
export class AudioPlayerManager {
  state: AudioPlayerState = 'idle'
  /** Those of the page that played something last. */
  listeners: PlayerListeners = {}
  private clip: Clip | null = null

  constructor(
    private openClip: (tell: (event: ClipEvent) => void) => Clip = (tell) => new BrowserClip(tell),
    private files: Pick<FileStore, 'read'> = find('Files'),
  ) {}

  /** Plays a file or a web address. False: it could not be loaded or started, or another clip took its place. */
  async play(source: string, { loop = false, speed = 1, volume = 100, autoPlay = true }: PlayOptions = {}) {
    const silence = watchSilence(PATIENCE_MS, () => begun === this.clip && this.end('error', 'networkError'))
    const loading = this.load(source, silence.noteSign)
    const { clip: begun } = this
    const clip = await loading
    clip?.set({ loop, speed: clamp(speed, 0.3, 4), volume: Math.trunc(clamp(volume, 0, 100)) })
    const isPlayed = clip !== null && (!autoPlay || (await this.resume()))
    silence.end()
    return isPlayed
  }

  async resume(): Promise<boolean> {
    const { clip } = this
    if (!clip) return false
    const isStarted = await clip.start()
    if (!isStarted && clip === this.clip) this.end('error', 'playFailed')
    return isStarted
  }

  pause(): boolean {
    this.clip?.pause()
    return this.clip !== null
  }

  /** Ends the clip, and keeps the listeners. */
  stop(): boolean {
    const hadClip = this.clip !== null
    this.release()
    this.setState('idle')
    return hadClip
  }

  /** Ends the clip, tells the listeners, and drops them: another page takes the player. */
  stopAndReset() {
    const { onProgress, onState, onNetwork } = this.listeners
    this.release()
    this.state = 'idle'
    this.listeners = {}
    onProgress?.(0, 0)
    onState?.('idle', null)
    onNetwork?.('BufferEnded')
  }

  private async load(source: string, noteSign: () => void): Promise<Clip | null> {
    this.release()
    const clip = this.openClip((event) => clip === this.clip && this.onClipEvent(event))
    this.clip = clip
    this.setState('loading')
    const content = source.startsWith('/') ? (await this.files.read(source))?.content : source
    if (clip !== this.clip) return null
    const isLoaded = content !== undefined && (await clip.load(content, noteSign))
    if (clip !== this.clip) return null
    if (isLoaded) return clip
    this.end('error', 'loadFailed')
    return null
  }

  private onClipEvent(event: ClipEvent) {
    switch (event.is) {
      case 'progress':
        return this.listeners.onProgress?.(event.positionMs, event.durationMs)
      case 'ended':
        return this.end('stopped')
      case 'failed':
        return this.end('error', event.reason)
      case 'playing':
      case 'paused':
        return this.setState(event.is)
      default:
        return this.listeners.onNetwork?.(event.is)
    }
  }

  private end(how: 'stopped' | 'error', reason?: ClipFailure) {
    this.release()
    this.setState(how, reason)
    // A listener may have started the next clip meanwhile.
    if (!this.clip) this.setState('idle')
  }

  private setState(state: AudioPlayerState, reason: ClipFailure | null = null) {
    if (state === this.state) return
    this.state = state
    this.listeners.onState?.(state, reason)
  }

  private release() {
    this.clip?.release()
    this.clip = null
  }
}

export type AudioPlayerState = 'idle' | 'loading' | 'playing' | 'paused' | 'stopped' | 'error'

export interface PlayerListeners {
  onState?(state: AudioPlayerState, reason: ClipFailure | null): void
  onProgress?(positionMs: number, durationMs: number): void
  /** The network fell behind, or caught up again. */
  onNetwork?(event: 'BufferBegin' | 'BufferEnded'): void
}

export interface PlayOptions {
  loop?: boolean
  /** From 0.3 to 4. */
  speed?: number
  /** From 0 to 100. */
  volume?: number
  /** False: the clip is only loaded, and waits for `resume`. True by default. */
  autoPlay?: boolean
}

/** How long nothing of a clip may come until it sounds: a server that never answers fails as one that refuses. */
const PATIENCE_MS = 15_000
