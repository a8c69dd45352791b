type Box = readonly [x: number, y: number, width: number, height: number]

/** Where a film keeps its colours, and where it keeps how dense they are. */
export interface Layout {
  readonly w: number
  readonly h: number
  readonly videoW: number
  readonly videoH: number
  readonly rgbFrame: Box
  readonly aFrame: Box
}

const HEAD = 8
const NAME = 'vapc'

/** A film tells it in a part of its own, beside the video. */
export async function readLayout(film: Blob): Promise<Layout> {
  let at = 0
  while (at + HEAD <= film.size) {
    const head = new DataView(await film.slice(at, at + HEAD).arrayBuffer())
    const name = String.fromCharCode(...[4, 5, 6, 7].map((byte) => head.getUint8(byte)))
    const size = head.getUint32(0)
    if (name === NAME) return JSON.parse(await film.slice(at + HEAD, at + size).text()).info
    // 1 announces a length of 64 bits, 0 says "up to the end": neither stands before the part that is looked for.
    if (size < HEAD) break
    at += size
  }
  throw new Error('the film does not tell where its colours are')
}
