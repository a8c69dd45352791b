import { io, type Socket, type SocketOptions } from 'socket.io-client'

/** Opens a socket to one of the live services. It reconnects by itself. */
export const openSocket = (url: string, auth: SocketOptions['auth']) =>
  io(url, {
    path: '/messages',
    transports: ['websocket'],
    forceNew: true,
    reconnectionDelay: 300,
    reconnectionDelayMax: 3000,
    // A socket that is cut while it opens gives no event: without this nothing would try again.
    timeout: 8000,
    auth,
  })

/**
 * Gives up a connection that seems dead. It may only be slow: then a mere `disconnect` would still arrive, as if its
 * person had left, and they would lose their seat.
 */
export function abandonSocket(socket: Socket): Socket {
  socket.io.engine?.close()
  return socket.disconnect()
}
