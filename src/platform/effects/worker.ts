/// Draws the frames of effects in a worker, so that they do not delay taps on the page.
import { FrameJoiner } from './FrameJoiner'
import type { Layout } from './readLayout'

/** What the page sends: first the canvas, for each video a layout, then its frames. */
export type WorkerOrder = { canvas: OffscreenCanvas } | { layout: Layout } | { frame: VideoFrame } | 'clear'

/** While so many frames wait, newer ones are dropped. */
const MOST_WAITING = 2

let joiner: FrameJoiner
let work = Promise.resolve()
let waiting = 0

async function follow(order: WorkerOrder) {
  if (order === 'clear') joiner.clear()
  else if ('canvas' in order) joiner = new FrameJoiner(order.canvas)
  else if ('layout' in order) joiner.begin(order.layout)
  else {
    await joiner.drawFrame(order.frame).finally(() => order.frame.close())
    waiting--
  }
}

addEventListener('message', ({ data: order }: MessageEvent<WorkerOrder>) => {
  if (order !== 'clear' && 'frame' in order && ++waiting > MOST_WAITING) {
    waiting--
    order.frame.close()
  } else work = work.then(() => follow(order)).catch(console.error)
})

// Safari 16 has no WebGL in workers. The page has to know before it hands its canvas over, since it can't take it back.
postMessage(!!new OffscreenCanvas(1, 1).getContext('webgl'))
