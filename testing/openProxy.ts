import { once } from 'node:events'
import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/**
 * `down`: connections are cut and refused. `late`: what is sent arrives once the connection is mended. `silent`: connections
 * that are open, or open meanwhile, never carry a byte again, also once the connection is mended, and neither end is told.
 */
type Trouble = 'down' | 'late' | 'silent'

/** A proxy before a server on this machine. `cut` ends all its connections once, `break` troubles them until `mend`. */
export async function openProxy(portOf: () => number) {
  const ends = new Set<Socket>()
  /** Ends of connections that fell silent: each side believes that the other is still there. */
  const lost = new Set<Socket>()
  let trouble: Trouble | null = null
  const gate = createServer({ noDelay: true }, (near) => {
    near.on('error', () => {})
    if (trouble === 'down') return void near.destroy()
    if (trouble === 'silent') return void lost.add(near.pause())
    const far = connect({ host: '127.0.0.1', port: portOf(), noDelay: true })
    for (const [one, other] of [[near, far] as const, [far, near] as const]) {
      ends.add(one)
      one.on('data', (piece) => other.write(piece))
      if (trouble === 'late') one.pause()
      one.on('error', () => {})
      one.on('close', () => ends.delete(one) && other.destroySoon())
    }
  })
  await once(gate.listen(0), 'listening')
  const { port } = gate.address() as AddressInfo
  const cut = () => {
    for (const end of [...ends, ...lost]) end.destroy()
    lost.clear()
  }
  return {
    port,
    url: `http://localhost:${port}`,
    cut,
    break(how: Trouble = 'down') {
      trouble = how
      if (how === 'down') return cut()
      for (const end of ends) {
        end.pause()
        if (how === 'silent') lost.add(end)
      }
      if (how === 'silent') ends.clear()
    },
    mend() {
      trouble = null
      for (const end of ends) end.resume()
    },
    close() {
      gate.close()
      cut()
    },
  }
}
