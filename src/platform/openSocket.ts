import { io, type SocketOptions } from 'socket.io-client'

/** A line to one of the live services. Cut, it is soon back by itself. */
export const openSocket = (url: string, auth: SocketOptions['auth']) =>
  io(url, {
    path: '/messages',
    transports: ['websocket'],
    forceNew: true,
    reconnectionDelay: 300,
    reconnectionDelayMax: 3000,
    // One that is cut while it opens says nothing of it, and nothing else tries again.
    timeout: 8000,
    auth,
  })
