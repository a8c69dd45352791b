/// Joins the frames of films away from the page, so that its taps do not wait for them.
import { FrameJoiner } from './FrameJoiner'
import type { Layout } from './readLayout'

/** In the order in which they are sent. */
export type Order = { canvas: OffscreenCanvas } | { layout: Layout } | { frame: VideoFrame } | 'clear'

/** A frame that comes while so many wait is late already. */
const MOST_WAITING = 2

let joiner: FrameJoiner
let work = Promise.resolve()
let waiting = 0

async function follow(order: Order) {
  if (order === 'clear') joiner.clear()
  else if ('canvas' in order) joiner = new FrameJoiner(order.canvas)
  else if ('layout' in order) joiner.begin(order.layout)
  else {
    await joiner.drawFrame(order.frame).finally(() => order.frame.close())
    waiting--
  }
}

addEventListener('message', ({ data: order }: MessageEvent<Order>) => {
  if (order !== 'clear' && 'frame' in order && ++waiting > MOST_WAITING) {
    waiting--
    order.frame.close()
  } else work = work.then(() => follow(order)).catch(console.error)
})

// Safari 16 has no WebGL here. A canvas that was handed over can't be taken back: so the page asks first.
postMessage(!!new OffscreenCanvas(1, 1).getContext('webgl'))
