import { io, type SocketOptions } from 'socket.io-client'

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
