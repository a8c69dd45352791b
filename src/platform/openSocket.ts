import { io, type Socket, type SocketOptions } from 'socket.io-client'

/** The service pings every 5 s: after this time without a ping the connection is checked. */
const PULSE_MS = 6000
/** A working connection answers sooner. */
const ANSWER_MS = 1500

/** Opens a socket to one of the live services. It reconnects by itself, also when its connection died unheard. */
export function openSocket(url: string, auth: SocketOptions['auth']): Socket {
  const socket = io(url, {
    path: '/messages',
    transports: ['websocket'],
    forceNew: true,
    reconnectionDelay: 300,
    reconnectionDelayMax: 3000,
    // A socket that is cut while it opens gives no event: without this nothing would try again.
    timeout: 8000,
    auth,
  })
  let pulse: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(pulse)
  // Without this check, a dead connection would be noticed only after 13 s.
  const restart = () => {
    stop()
    pulse = setTimeout(() => void reviveSocket(socket), PULSE_MS)
  }
  socket.io.on('open', restart)
  socket.io.on('ping', restart)
  socket.io.on('close', stop)
  socket.io.on('error', () => endConnection(socket))
  return socket
}

/**
 * The engine's own `close` does nothing to a connection that is still opening. It would stay for minutes and hold up
 * all others, since browsers open only one WebSocket to a host at a time.
 */
const endConnection = ({ io }: Socket) => io.engine?.transport.close()

/**
 * Gives up a connection that seems dead. It may only be slow: then a mere `disconnect` would still arrive, as if its
 * person had left, and they would lose their seat.
 */
export function abandonSocket(socket: Socket): Socket {
  endConnection(socket)
  return socket.disconnect()
}

/** Call when the network is back: connects anew unless the service answers. */
export async function reviveSocket(socket: Socket) {
  const { engine } = socket.io
  const isAlive = socket.connected && (await answers(socket))
  // The service has ended it, or it is another one by now.
  if (isAlive || !socket.active || engine !== socket.io.engine) return
  abandonSocket(socket).connect()
}

const answers = (socket: Socket) =>
  socket
    .timeout(ANSWER_MS)
    .emitWithAck('alive')
    .then(
      () => true,
      () => false,
    )
