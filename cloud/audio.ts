import type { Namespace, Socket } from 'socket.io'
import { AudioHello, AudioSignal } from '../src/models/audio'
import { liveRoom } from './rooms/live'
import type { Room } from './rooms/Room'
import type { World } from './World'

declare module './World' {
  interface World {
    /** Who speaks and listens now; nobody while the cloud only wakes up. */
    voices: Voices | undefined
  }
}

/** A window whose line is cut for less has not left: its voice still goes from window to window. */
const GRACE_MS = 10_000

/** One window that listens to a room, and speaks once it has a stream. */
interface Peer {
  id: string
  userId: number
  room: Room
  stream: string | null
  socket: Socket
  gone?: ReturnType<typeof setTimeout>
}

/** Introduces those who speak to those who want to hear them. Their voices do not pass the cloud. */
export class Voices {
  private peers = new Map<string, Peer>()

  constructor(
    private world: World,
    service: Namespace,
  ) {
    service.on('connection', (socket) => this.open(socket))
  }

  /** Nobody is heard without a seat. */
  silenceWhoStands(room: Room) {
    const standing = this.peersIn(room).filter(({ stream, userId }) => stream && !room.isSeated(userId))
    for (const peer of standing) peer.stream = null
    if (standing.length > 0) this.tellStreams(room)
  }

  /** Nobody hears a room that they were put out of. */
  putOut(room: Room, userId: number) {
    for (const peer of this.peersIn(room)) if (peer.userId === userId) peer.socket.disconnect()
  }

  cut(userId: number) {
    for (const peer of this.peers.values()) if (peer.userId === userId) peer.socket.conn.close()
  }

  private open(socket: Socket) {
    const peer = this.recognise(socket)
    if (!peer) return socket.disconnect()
    this.peers.set(peer.id, peer)
    const hear = (name: string, run: (words: unknown) => void) =>
      // A handler that throws would end the process.
      socket.on(name, (words: unknown) => {
        try {
          run(words)
        } catch (error) {
          if (!(error instanceof TypeError)) console.error(error)
        }
      })
    hear('publish', () => this.publish(peer))
    hear('unpublish', () => this.unpublish(peer))
    hear('signal', (words) => this.pass(peer, AudioSignal.fromJson(words)))
    socket.on('disconnect', (reason) => this.hangUp(peer, socket, !reason.includes('namespace')))
    this.tellStreams(peer.room, [peer])
  }

  private recognise(socket: Socket): Peer | null {
    try {
      const { channel, token, user, peer: id } = AudioHello.fromJson(socket.handshake.auth)
      const userId = Number(user)
      const roomId = Number(channel.split('_')[2])
      if (!this.world.rooms.has(roomId)) return null
      const room = liveRoom(this.world, roomId)
      if (room.channel !== channel || room.tokens.get(userId) !== token || !id) return null
      const known = this.peers.get(id)
      clearTimeout(known?.gone)
      if (known) return known.userId === userId && known.room === room ? Object.assign(known, { socket }) : null
      return { id, userId, room, stream: null, socket }
    } catch {
      return null
    }
  }

  private publish(peer: Peer) {
    if (!peer.room.isSeated(peer.userId)) return
    peer.stream = `${peer.room.id}_${peer.userId}`
    this.tellStreams(peer.room)
  }

  private unpublish(peer: Peer) {
    peer.stream = null
    this.tellStreams(peer.room)
  }

  /** Without a peer it asks for a stream, and whoever speaks there hears of it. */
  private pass(from: Peer, signal: AudioSignal) {
    const speaker = () => this.peersIn(from.room).find(({ stream }) => stream === signal.stream)
    const to = signal.peer ? this.peers.get(signal.peer) : speaker()
    if (to?.room === from.room) to.socket.emit('signal', signal.with({ peer: from.id }).toJson())
  }

  private hangUp(peer: Peer, socket: Socket, isCut: boolean) {
    if (peer.socket !== socket) return
    const leave = () => {
      this.peers.delete(peer.id)
      for (const other of this.peersIn(peer.room)) other.socket.emit('gone', peer.id)
      if (peer.stream) this.tellStreams(peer.room)
    }
    if (isCut) peer.gone = setTimeout(leave, GRACE_MS).unref()
    else leave()
  }

  private peersIn = (room: Room) => [...this.peers.values()].filter((peer) => peer.room === room)

  private tellStreams(room: Room, to = this.peersIn(room)) {
    const streams = this.peersIn(room).flatMap(({ stream }) => stream ?? [])
    for (const { socket } of to) socket.emit('streams', streams)
  }
}
