import { find } from '../core/services'
import { BrowserClip, type Clip, type ClipEvent, type ClipFailure } from '../platform/BrowserClip'
import type { FileStore } from '../platform/files'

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
  /** Otherwise it is loaded and waits for `resume`. */
  autoPlay?: boolean
}

const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value))

/** Plays the app's voice clips, one at a time. Pages reach it through their `Voice`. */
export class AudioPlayerManager {
  state: AudioPlayerState = 'idle'
  /** Of the page that acted last. */
  listeners: PlayerListeners = {}
  private clip: Clip | null = null

  constructor(
    private openClip: (tell: (event: ClipEvent) => void) => Clip = (tell) => new BrowserClip(tell),
    private files: Pick<FileStore, 'read'> = find('Files'),
  ) {}

  /** Plays a file or a web address. False: it could not be loaded or started, or another clip took its place. */
  async play(source: string, { loop = false, speed = 1, volume = 100, autoPlay = true }: PlayOptions = {}) {
    const clip = await this.load(source)
    clip?.set({ loop, speed: between(0.3, speed, 4), volume: Math.trunc(between(0, volume, 100)) })
    return clip !== null && (!autoPlay || this.resume())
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

  /** Ends the clip. Who listens goes on listening. */
  stop(): boolean {
    const hadClip = this.clip !== null
    this.release()
    this.become('idle')
    return hadClip
  }

  /** Ends the clip and lets the listeners go, after they have heard of it. */
  stopAndReset() {
    const { onProgress, onState, onNetwork } = this.listeners
    this.release()
    this.state = 'idle'
    this.listeners = {}
    onProgress?.(0, 0)
    onState?.('idle', null)
    onNetwork?.('BufferEnded')
  }

  private async load(source: string): Promise<Clip | null> {
    this.release()
    const clip = this.openClip((event) => clip === this.clip && this.hear(event))
    this.clip = clip
    this.become('loading')
    const content = source.startsWith('/') ? (await this.files.read(source))?.content : source
    if (clip !== this.clip) return null
    const isLoaded = content !== undefined && (await clip.load(content))
    if (clip !== this.clip) return null
    if (isLoaded) return clip
    this.end('error', 'loadFailed')
    return null
  }

  private hear(event: ClipEvent) {
    switch (event.is) {
      case 'progress':
        return this.listeners.onProgress?.(event.positionMs, event.durationMs)
      case 'ended':
        return this.end('stopped')
      case 'failed':
        return this.end('error', event.reason)
      case 'playing':
      case 'paused':
        return this.become(event.is)
      default:
        return this.listeners.onNetwork?.(event.is)
    }
  }

  private end(how: 'stopped' | 'error', reason?: ClipFailure) {
    this.release()
    this.become(how, reason)
    // Who heard of it may have begun the next clip.
    if (!this.clip) this.become('idle')
  }

  private become(state: AudioPlayerState, reason: ClipFailure | null = null) {
    if (state === this.state) return
    this.state = state
    this.listeners.onState?.(state, reason)
  }

  private release() {
    this.clip?.release()
    this.clip = null
  }
}
