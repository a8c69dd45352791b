import type { IncomingMessage } from 'node:http'
import type { Namespace, Socket } from 'socket.io'
import { ModelReadError } from '../../src/models/ModelReadError'

type Listener = (...heard: any[]) => unknown

/** Whether somebody sent what cannot be read. It is refused, and never logged: what people write is private. */
export const isMalformed = (error: unknown) => error instanceof ModelReadError || error instanceof SyntaxError

/** What stands in a locked frame, ours or a stranger's, has this origin. */
const NAMELESS = 'null'

/** Pages open lines only to where they come from; what is no page names no origin. */
export function isFromHere({ headers: { host, origin = NAMELESS } }: IncomingMessage): boolean {
  if (!URL.canParse(`http://${host}`)) return false
  return origin === NAMELESS || (URL.canParse(origin) && new URL(origin).host === host)
}

/**
 * What a listener throws would end the process. Behind this guard it ends the line that was heard, and no other: the
 * device comes back by itself, and is told anew. Every line passes it, so no listener needs a guard of its own.
 * `isFramed`: the service's own pages stand in locked frames.
 */
export function guardLines(service: Namespace, { isFramed = false } = {}): Namespace {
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
    const isStranger = socket.handshake.headers.origin === NAMELESS && !isFramed
    next(isStranger ? new Error('not from here') : undefined)
  })
  return Object.assign(service, {
    use: (run: Listener) => use((socket, next) => void guard(socket, () => run(socket, next))),
    on: (name: 'connection', run: Listener) => on(name, (socket) => void guard(socket, () => run(socket))),
  })
}
