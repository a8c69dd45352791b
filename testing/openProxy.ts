import { once } from 'node:events'
import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/** What happens to connections: they are refused, nothing passes them any more, or it passes once they are mended. */
type Trouble = 'down' | 'silent' | 'late'

/** A proxy before a server on this machine. `cut` ends its connections once, `break` does until `mend` is called. */
export async function openProxy(portOf: () => number) {
  const ends = new Set<Socket>()
  /** Connections that were open when the proxy fell silent: nothing passes them any more. */
  const lost = new WeakSet<Socket>()
  let trouble: Trouble | null = null
  const gate = createServer({ noDelay: true }, (near) => {
    near.on('error', () => {})
    if (trouble === 'down') return void near.destroy()
    const far = connect({ host: '127.0.0.1', port: portOf(), noDelay: true })
    for (const [one, other] of [[near, far] as const, [far, near] as const]) {
      ends.add(one)
      one.on('data', (piece) => trouble || lost.has(one) || other.write(piece))
      if (trouble === 'late') one.pause()
      one.on('error', () => {})
      one.on('close', () => {
        ends.delete(one)
        if (!lost.has(one)) other.destroySoon()
      })
    }
  })
  await once(gate.listen(0), 'listening')
  const { port } = gate.address() as AddressInfo
  const cut = () => {
    for (const end of ends) end.destroy()
  }
  return {
    port,
    url: `http://localhost:${port}`,
    cut,
    break(how: Trouble = 'down') {
      trouble = how
      if (how === 'down') cut()
      else for (const end of ends) how === 'late' ? end.pause() : lost.add(end)
    },
    /** `isTold`: after a silence both ends learn that their old connections are gone. Otherwise they never do. */
    mend({ isTold = true } = {}) {
      const wasSilent = trouble === 'silent'
      trouble = null
      for (const end of ends) end.resume()
      if (wasSilent && isTold) cut()
      else if (wasSilent) for (const end of ends) lost.add(end)
    },
    close() {
      gate.close()
      cut()
    },
  }
}
