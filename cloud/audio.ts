import { randomUUID } from 'node:crypto'
import type { Namespace, Socket } from 'socket.io'
import { AudioHello, AudioSignal } from '../src/models/audio'
import { keepCompany } from './rooms/company/keepCompany'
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

/** What a listener or speaker is told. */
interface Ears {
  signal(words: AudioSignal): void
  /** Somebody who listened has left. */
  gone(peer: string): void
  /** All streams that there are now. */
  streams?(all: readonly string[]): void
}

/** One who listens to a room, and speaks once they have a stream. */
interface Peer {
  id: string
  userId: number
  room: Room
  stream: string | null
  ears: Ears
  socket: Socket | null
  gone?: ReturnType<typeof setTimeout>
}

const earsOf = (socket: Socket): Ears => ({
  signal: (words) => socket.emit('signal', words.toJson()),
  gone: (peer) => socket.emit('gone', peer),
  streams: (all) => socket.emit('streams', all),
})

/** Introduces those who speak to those who want to hear them. Their voices do not pass the cloud. */
export class Voices {
  private peers = new Map<string, Peer>()

  constructor(
    private world: World,
    service: Namespace,
  ) {
    service.on('connection', (socket) => this.open(socket))
  }

  /** Somebody on a seat speaks without a window. Gives the id to pass signals with. */
  join(room: Room, userId: number, ears: Ears): string {
    const peer: Peer = { id: randomUUID(), userId, room, stream: null, ears, socket: null }
    this.peers.set(peer.id, peer)
    this.publish(peer)
    return peer.id
  }

  part(id: string) {
    const peer = this.peers.get(id)
    if (!peer) return
    this.peers.delete(id)
    for (const other of this.peersIn(peer.room)) other.ears.gone(id)
    if (peer.stream) this.tellStreams(peer.room)
  }

  /** Whether anybody hears what is said there, other than who lives in the cloud. */
  hasListeners = (room: Room) => this.peersIn(room).some(({ socket }) => socket)

  /** Without a peer a signal asks for a stream, and whoever speaks there hears of it. */
  pass(from: string, signal: AudioSignal) {
    const { room } = this.peers.get(from) ?? {}
    const speaker = () => [...this.peers.values()].find(({ stream }) => stream === signal.stream)
    const to = signal.peer ? this.peers.get(signal.peer) : speaker()
    if (room && to?.room === room) to.ears.signal(signal.with({ peer: from }))
  }

  /** Nobody is heard without a seat. */
  silenceWhoStands(room: Room) {
    const standing = this.peersIn(room).filter(({ stream, userId }) => stream && !room.isSeated(userId))
    for (const peer of standing) peer.stream = null
    if (standing.length > 0) this.tellStreams(room)
  }

  /** Nobody hears a room that they were put out of. */
  putOut(room: Room, userId: number) {
    for (const peer of this.peersIn(room)) if (peer.userId === userId) peer.socket?.disconnect()
  }

  /** Breaks a person's lines, as a bad network does. */
  cut(userId: number) {
    for (const peer of this.peers.values()) if (peer.userId === userId) peer.socket?.conn.close()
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
    hear('signal', (words) => this.pass(peer.id, AudioSignal.fromJson(words)))
    socket.on('disconnect', (reason) => this.hangUp(peer, socket, !reason.includes('namespace')))
    this.tellStreams(peer.room, [peer])
    void keepCompany(this.world, peer.room)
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
      const now = { socket, ears: earsOf(socket) }
      if (known) return known.userId === userId && known.room === room ? Object.assign(known, now) : null
      return { id, userId, room, stream: null, ...now }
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

  private hangUp(peer: Peer, socket: Socket, isCut: boolean) {
    if (peer.socket !== socket) return
    if (isCut) peer.gone = setTimeout(() => this.part(peer.id), GRACE_MS).unref()
    else this.part(peer.id)
  }

  private peersIn = (room: Room) => [...this.peers.values()].filter((peer) => peer.room === room)

  private tellStreams(room: Room, to = this.peersIn(room)) {
    const streams = this.peersIn(room).flatMap(({ stream }) => stream ?? [])
    for (const { ears } of to) ears.streams?.(streams)
  }
}
