import type { IncomingMessage } from 'node:http'
import type { Namespace, Socket } from 'socket.io'
import { ModelReadError } from '../../src/models/ModelReadError'
import { isOwnHost } from '../server/isOwnHost'

type Listener = (...heard: any[]) => unknown

/** Whether somebody sent what cannot be read. It is refused, and never logged: what people write is private. */
export const isMalformed = (error: unknown) => error instanceof ModelReadError || error instanceof SyntaxError

/** The origin that browsers name for pages in a sandboxed frame, ours or a stranger's. */
const NO_ORIGIN = 'null'

/** Whether a connection comes from a page of this host, or from no page at all. */
export function isFromHere({ headers: { host, origin = NO_ORIGIN } }: IncomingMessage): boolean {
  if (!isOwnHost(host ?? '')) return false
  return origin === NO_ORIGIN || (URL.canParse(origin) && new URL(origin).host === host)
}

/**
 * Keeps an error in a listener from ending the process: it ends only the connection that caused it, and the device
 * connects again by itself. All services pass through here, so no listener needs to catch errors.
 * `isFramed`: the service's own pages are in sandboxed frames.
 */
export function guardConnections(service: Namespace, { isFramed = false } = {}): Namespace {
  async function guard(socket: Socket, run: () => unknown) {
    try {
      await run()
    } catch (error) {
      if (!isMalformed(error)) console.error(error)
      socket.conn.close()
    }
  }
  const [use, on] = [service.use.bind(service), service.on.bind(service)]
  use((socket, next) => {
    const hear = socket.on.bind(socket)
    Object.assign(socket, {
      on: (name: string, run: Listener) => hear(name, (...heard) => void guard(socket, () => run(...heard))),
    })
    // An app that hears nothing asks whether its connection is dead.
    hear('alive', (answer: unknown) => typeof answer === 'function' && answer())
    const isStranger = socket.handshake.headers.origin === NO_ORIGIN && !isFramed
    next(isStranger ? new Error('not from here') : undefined)
  })
  return Object.assign(service, {
    use: (run: Listener) => use((socket, next) => void guard(socket, () => run(socket, next))),
    on: (name: 'connection', run: Listener) => on(name, (socket) => void guard(socket, () => run(socket))),
  })
}
