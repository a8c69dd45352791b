import { givePlayerBack, takePlayer } from './players'

/** A clip that plays in an audio element of the browser. */
export class BrowserClip implements Clip {
  private element = takePlayer()
  private life = new AbortController()
  private ticker: ReturnType<typeof setInterval> | undefined
  private isBuffering = false

  constructor(private tell: (event: ClipEvent) => void) {}

  async load(content: Blob | string, noteSign: () => void) {
    this.element.addEventListener('progress', noteSign, { signal: this.life.signal })
    this.element.src = typeof content === 'string' ? content : URL.createObjectURL(content)
    if (!(await this.comes('loadedmetadata'))) return false
    if (this.element.duration === Number.POSITIVE_INFINITY) await this.findLength()
    if (this.life.signal.aborted) return false
    this.listen()
    return true
  }

  async start() {
    try {
      await this.element.play()
      return true
    } catch (error) {
      // A pause came before the first sound: that is no failure.
      return (error as Error).name === 'AbortError'
    }
  }

  pause() {
    this.element.pause()
  }

  set({ loop, speed, volume }: { loop: boolean; speed: number; volume: number }) {
    this.element.loop = loop
    this.element.playbackRate = speed
    this.element.volume = volume / 100
  }

  release() {
    clearInterval(this.ticker)
    this.life.abort()
    URL.revokeObjectURL(this.element.src)
    givePlayerBack(this.element)
  }

  // Some browsers record without writing the length: it is known once the end has been visited.
  private async findLength() {
    this.element.currentTime = 1e9
    if (!(await this.comes('seeked'))) return // released, the player may play something else by now
    this.element.currentTime = 0
    await this.comes('seeked')
  }

  private comes(event: 'loadedmetadata' | 'seeked'): Promise<boolean> {
    return new Promise((settle) => {
      const { signal } = this.life
      if (signal.aborted) return settle(false)
      this.element.addEventListener(event, () => settle(true), { once: true, signal })
      this.element.addEventListener('error', () => settle(false), { once: true, signal })
      signal.addEventListener('abort', () => settle(false))
    })
  }

  private listen() {
    const { element } = this
    const on = (event: keyof HTMLMediaElementEventMap, hear: () => void) =>
      element.addEventListener(event, hear, { signal: this.life.signal })
    on('playing', () => {
      if (this.isBuffering) this.tell({ is: 'BufferEnded' })
      this.isBuffering = false
      this.tell({ is: 'playing' })
      clearInterval(this.ticker)
      this.ticker = setInterval(this.tellProgress, PROGRESS_MS)
    })
    on('waiting', () => {
      this.isBuffering = true
      this.tell({ is: 'BufferBegin' })
    })
    on('pause', () => {
      clearInterval(this.ticker)
      if (!element.ended) this.tell({ is: 'paused' })
    })
    on('ended', () => this.tell({ is: 'ended' }))
    on('error', () => {
      this.tell({ is: 'failed', reason: element.error?.code === NETWORK_ERROR ? 'networkError' : 'playFailed' })
    })
  }

  private tellProgress = () => {
    const { currentTime, duration } = this.element
    this.tell({ is: 'progress', positionMs: Math.round(currentTime * 1000), durationMs: Math.round(duration * 1000) })
  }
}

export type ClipFailure = 'loadFailed' | 'networkError' | 'playFailed'

export type ClipEvent =
  | { is: 'playing' | 'paused' | 'ended' }
  | { is: 'failed'; reason: ClipFailure }
  | { is: 'progress'; positionMs: number; durationMs: number }
  /** The network fell behind, and caught up again. */
  | { is: 'BufferBegin' | 'BufferEnded' }

/** A sound that plays, from a file or from the web. */
export interface Clip {
  /** Takes a file's content or a web address. False: it cannot be played. Calls `noteSign` whenever more of it has come. */
  load(content: Blob | string, noteSign: () => void): Promise<boolean>
  /** Starts, or goes on after a pause. False: the browser refuses. */
  start(): Promise<boolean>
  pause(): void
  /** `speed` 1 is normal; `volume` goes from 0 to 100. */
  set(values: { loop: boolean; speed: number; volume: number }): void
  release(): void
}

const PROGRESS_MS = 100
const NETWORK_ERROR = 2
