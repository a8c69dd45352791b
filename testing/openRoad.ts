/*
 * Pairs each accepted socket with a new one to the server and pipes the two into each other.
 * `ends` holds both, so that a cut can destroy them. Mending only admits new connections: those
 * that were cut stay closed.
 */
import { once } from 'node:events'
import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/** A way to a server on this machine that can be cut: once, or until it is mended. */
export async function openRoad(portOf: () => number) {
  const ends = new Set<Socket>()
  let isBroken = false
  const gate = createServer({ noDelay: true }, (near) => {
    near.on('error', () => {})
    if (isBroken) return near.destroy()
    const far = connect({ host: '127.0.0.1', port: portOf(), noDelay: true })
    for (const [one, other] of [[near, far] as const, [far, near] as const]) {
      ends.add(one)
      one.pipe(other)
      one.on('error', () => {})
      // `pipe` passes on a regular end but not a destroyed socket, so the other side is closed
      // here.
      one.on('close', () => {
        ends.delete(one)
        other.destroy()
      })
    }
  })
  await once(gate.listen(0), 'listening')
  const cut = () => {
    for (const end of ends) end.destroy()
  }
  return {
    port: (gate.address() as AddressInfo).port,
    cut,
    break() {
      isBroken = true
      cut()
    },
    mend: () => void (isBroken = false),
    close() {
      gate.close()
      cut()
    },
  }
}
