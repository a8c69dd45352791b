/** Reads the layout from the file's `vapc` box. */
export async function readLayout(file: Blob): Promise<Layout> {
  let at = 0
  while (at + HEAD <= file.size) {
    const head = new DataView(await file.slice(at, at + HEAD).arrayBuffer())
    const name = String.fromCharCode(...[4, 5, 6, 7].map((byte) => head.getUint8(byte)))
    const size = head.getUint32(0)
    if (name === NAME) return JSON.parse(await file.slice(at + HEAD, at + size).text()).info
    // Size 1 means a 64-bit length, 0 "up to the end". Neither comes before the `vapc` box.
    if (size < HEAD) break
    at += size
  }
  throw new Error('the video does not tell where its colours are')
}

type Box = readonly [x: number, y: number, width: number, height: number]

/** Where in each frame a VAP video has its colours (`rgbFrame`), and where its alpha (`aFrame`). */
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
