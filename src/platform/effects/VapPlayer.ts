import type { EffectPlayer } from './EffectPlayer'
import { FrameJoiner } from './FrameJoiner'
import { readLayout } from './readLayout'

/** Plays films that hold their colours and, beside them, how dense these are. The browser decodes, WebGL joins. */
export class VapPlayer implements EffectPlayer {
  private joiner = new FrameJoiner(this.canvas)
  private end: (() => void) | null = null

  constructor(private canvas: HTMLCanvasElement) {}

  async play(film: Blob) {
    const layout = await readLayout(film)
    const video = document.createElement('video')
    const address = URL.createObjectURL(film)
    video.muted = true
    video.playsInline = true
    this.joiner.begin(layout)
    const draw = () => {
      this.joiner.draw(video)
      video.requestVideoFrameCallback(draw)
    }
    video.requestVideoFrameCallback(draw)
    try {
      await new Promise<void>((end, fail) => {
        this.end = end
        video.onended = () => end()
        video.onerror = () => fail(new Error(video.error?.message || 'the film cannot be played'))
        video.src = address
        video.play().catch(fail)
      })
    } finally {
      this.end = null
      video.removeAttribute('src')
      video.load()
      URL.revokeObjectURL(address)
      this.joiner.clear()
    }
  }

  stop() {
    this.end?.()
  }
}
