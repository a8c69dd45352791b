import { once } from 'node:events'
import { type AddressInfo, connect, createServer } from 'node:net'
import { Transform } from 'node:stream'

interface Speed {
  /** In each direction, for all connections together. */
  bytesPerSecond: number
  /** How long a question waits for its answer. A new connection takes as long before. */
  latencyMs: number
}

/** Connections take turns: each carries so much at a time. */
const PIECE = 4096

const wait = (ms: number) => new Promise<void>((go) => setTimeout(go, ms))

/** A proxy before a server on this machine. Nothing on it is ever lost, it only takes long; at first it is fast. */
export async function openSlowLine(port: number) {
  let speed: Speed = { bytesPerSecond: Number.POSITIVE_INFINITY, latencyMs: 0 }
  const direction = () => {
    let freeAt = 0
    return () =>
      new Transform({
        async transform(bytes: Buffer, _, done) {
          for (let at = 0; at < bytes.length; at += PIECE) {
            const piece = bytes.subarray(at, at + PIECE)
            freeAt = Math.max(freeAt, performance.now()) + (1000 * piece.length) / speed.bytesPerSecond
            await wait(freeAt - performance.now())
            setTimeout(() => this.push(piece), speed.latencyMs / 2)
          }
          done()
        },
        flush: (done) => void setTimeout(done, speed.latencyMs / 2),
      })
  }
  const [up, down] = [direction(), direction()]
  const gate = createServer({ noDelay: true }, async (near) => {
    near.on('error', () => {})
    await wait(speed.latencyMs)
    const far = connect({ host: '127.0.0.1', port, noDelay: true })
    far.on('error', () => near.destroy())
    near.on('close', () => far.destroy())
    near.pipe(up()).pipe(far)
    far.pipe(down()).pipe(near)
  })
  await once(gate.listen(0), 'listening')
  return {
    url: `http://localhost:${(gate.address() as AddressInfo).port}`,
    slowDown: (to: Speed) => void (speed = to),
    close: () => void gate.close(),
  }
}
