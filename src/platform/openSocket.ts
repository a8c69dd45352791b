import { io, type Socket, type SocketOptions } from 'socket.io-client'

/** The service pings every 5 s: after this time without a ping the connection is checked. */
const PULSE_MS = 6000
/** A working connection answers sooner, unless it is a slow one. */
const ANSWER_MS = 1500
const LONGEST_ANSWER_MS = 6000

/** How long a try to connect may take. Over a slow connection each further one has longer, or none would ever succeed. */
const OPENING_MS = 8000
const LONGEST_OPENING_MS = 20_000

/** How long a socket took to open the last time, until the service had let it in: several answers, one after another. */
let openingMs = 2000
/** When the latest try of each socket to connect began. */
const triedAt = new WeakMap<Socket, number>()

/** Opens a socket to one of the live services. It reconnects by itself, also when its connection died unheard. */
export function openSocket(url: string, auth: SocketOptions['auth']): Socket {
  const socket = io(url, {
    path: '/messages',
    transports: ['websocket'],
    forceNew: true,
    reconnectionDelay: 300,
    reconnectionDelayMax: 3000,
    // A socket that is cut while it opens gives no event: without this nothing would try again.
    timeout: OPENING_MS,
    auth,
  })
  triedAt.set(socket, performance.now())
  socket.io.on('reconnect_attempt', (count) => {
    triedAt.set(socket, performance.now())
    socket.io.timeout(Math.min(OPENING_MS * (1 + count / 4), LONGEST_OPENING_MS))
  })
  socket.on('connect', () => (openingMs = performance.now() - triedAt.get(socket)!))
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
function abandonSocket(socket: Socket): Socket {
  endConnection(socket)
  return socket.disconnect()
}

/** Connects a socket that was disconnected. */
export function connectSocket(socket: Socket) {
  triedAt.set(socket, performance.now())
  socket.connect()
}

/** Call when the network is back: connects anew unless the service answers. */
export async function reviveSocket(socket: Socket) {
  const { engine } = socket.io
  const isAlive = socket.connected ? await answers(socket) : await opens(socket)
  // The service has ended it, or it is another one by now.
  if (isAlive || !socket.active || engine !== socket.io.engine) return
  connectSocket(abandonSocket(socket))
}

/** Whether the try that is under way succeeds in the time that it may need. Begun anew each time, it never would. */
async function opens(socket: Socket) {
  const rest = triedAt.get(socket)! + 2 * openingMs - performance.now()
  if (socket.io._readyState === 'closed' || rest <= 0) return false
  await new Promise<void>((go) => {
    const timer = setTimeout(end, rest)
    socket.on('connect', end)
    socket.on('connect_error', end)
    function end() {
      clearTimeout(timer)
      socket.off('connect', end)
      socket.off('connect_error', end)
      go()
    }
  })
  return socket.connected
}

const answers = (socket: Socket) =>
  socket
    .timeout(Math.min(Math.max(ANSWER_MS, 2 * openingMs), LONGEST_ANSWER_MS))
    .emitWithAck('alive')
    .then(
      () => true,
      () => false,
    )
