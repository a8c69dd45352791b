/*
 * Plays a video file in a `video` element outside the page and passes its frames to a Screen,
 * which joins colours and alpha on the canvas. The screen is opened once and shared by later
 * videos; it works through a worker where that can draw, else on the page. `play` sends the layout
 * first, then the frames, and clears the canvas when the video ends, fails or is stopped.
 */
import type { EffectPlayer } from './EffectPlayer'
import { type Layout, readLayout } from './readLayout'
import type { WorkerOrder } from './worker'

/** Plays VAP videos: each frame holds the colours and, beside them, the alpha. WebGL puts them together. */
export class VapPlayer implements EffectPlayer {
  /** Opened for the first video, since most pages show none. */
  private screen: Promise<Screen> | null = null
  stop = () => {}

  constructor(private canvas: HTMLCanvasElement) {}

  async play(file: Blob) {
    // It may be stopped before it has begun.
    const stopped = new Promise<null>((settle) => (this.stop = () => settle(null)))
    this.screen ??= this.open()
    // Stopping wins over a slow opening: `play` then returns quietly, and the race takes up a
    // later rejection.
    const opened = await Promise.race([stopped, Promise.all([this.screen, readLayout(file)])])
    if (!opened) return
    const [screen, layout] = opened
    screen.begin(layout)
    const video = document.createElement('video')
    const address = URL.createObjectURL(file)
    video.muted = true
    video.playsInline = true
    let isOver = false
    const atNextFrame = () =>
      video.requestVideoFrameCallback ? video.requestVideoFrameCallback(draw) : requestAnimationFrame(draw)
    const draw = () => {
      if (isOver) return
      // With the fallback to animation frames, this can run before there is a picture to draw.
      if (video.readyState >= video.HAVE_CURRENT_DATA) screen.draw(video)
      atNextFrame()
    }
    atNextFrame()
    try {
      const ended = new Promise<void>((end, fail) => {
        video.onended = () => end()
        video.onerror = () => fail(new Error(video.error?.message || 'the video cannot be played'))
        video.src = address
        video.play().catch(fail)
      })
      await Promise.race([stopped, ended])
    } finally {
      // Set before the clearing, so that no callback still pending draws over the empty canvas.
      isOver = true
      video.removeAttribute('src')
      video.load()
      URL.revokeObjectURL(address)
      screen.clear()
    }
  }

  /** Its code may not arrive: then the next video tries again. */
  private async open() {
    try {
      return await openScreen(this.canvas)
    } catch (error) {
      this.screen = null
      throw error
    }
  }

  dispose() {
    this.stop()
    // A screen still being opened is closed once it is ready; one that failed needs no closing.
    void this.screen?.then(
      (screen) => screen.close(),
      () => {},
    )
  }
}

/** Draws frames on the canvas: in a worker, or on the page where a worker can't. */
interface Screen {
  begin(layout: Layout): void
  draw(video: HTMLVideoElement): void
  clear(): void
  close(): void
}

async function openScreen(canvas: HTMLCanvasElement): Promise<Screen> {
  const { VideoFrame } = globalThis
  if (!VideoFrame) return openScreenOnPage(canvas)
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  // The worker sends one boolean when it starts; a script that fails to load counts as a no.
  const canDraw = await new Promise<boolean>((answer) => {
    worker.onmessage = ({ data }) => answer(data)
    worker.onerror = () => answer(false)
  })
  if (!canDraw) {
    worker.terminate()
    return openScreenOnPage(canvas)
  }
  const tell = (order: WorkerOrder, ...given: Transferable[]) => worker.postMessage(order, given)
  const offscreen = canvas.transferControlToOffscreen()
  tell({ canvas: offscreen }, offscreen)
  return {
    begin: (layout) => tell({ layout }),
    draw(video) {
      const frame = new VideoFrame(video)
      // The frame is transferred, not copied, so it is the worker that has to close it.
      tell({ frame }, frame)
    },
    clear: () => tell('clear'),
    close: () => worker.terminate(),
  }
}

async function openScreenOnPage(canvas: HTMLCanvasElement): Promise<Screen> {
  const { FrameJoiner } = await import('./FrameJoiner')
  const joiner = new FrameJoiner(canvas)
  return {
    begin: (layout) => joiner.begin(layout),
    draw: (video) => joiner.drawPicture(video),
    clear: () => joiner.clear(),
    close() {},
  }
}
