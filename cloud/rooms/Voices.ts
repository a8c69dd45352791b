import { randomUUID } from 'node:crypto'
import type { Namespace, Socket } from 'socket.io'
import { AudioHandshake, AudioSignal, AudioSpeaker, AudioState } from '../../src/models/audio'
import { writeJson } from '../../src/models/json'
import { RateLimit } from '../server/RateLimit'
import type { World } from '../World'
import { letResidentsTalk } from './company/letResidentsTalk'
import { liveRoom } from './liveRoom'
import type { Room } from './Room'

/** Tells windows in a room whom they should hear, and passes on what they need to connect. The voices go directly. */
export class Voices {
  private peers = new Map<string, Peer>()
  /** A new window needs a new connection to each speaker of its room. */
  private newWindows = new RateLimit(20, 60_000)
  /** All in a room hear of each. */
  private connecting = new RateLimit(30, 10_000)
  private opening = new RateLimit(30, 10_000)

  constructor(
    private world: World,
    service: Namespace,
  ) {
    service.on('connection', (socket) => this.open(socket))
  }

  /** Connects a resident, who speaks without a window. Gives their id, for `pass`. */
  join(room: Room, userId: number, ears: PeerListener): string {
    const id = randomUUID()
    this.peers.set(id, { id, userId, room, ears, isOpen: true, isPaused: false, socket: null, limits: newLimits() })
    this.tell(room)
    return id
  }

  leave(id: string) {
    const peer = this.peers.get(id)
    if (this.peers.delete(id)) this.tell(peer!.room)
  }

  /** Whether any person hears what is said in a room. */
  hasListeners = (room: Room) => this.peersIn(room).some((peer) => peer.socket && isHere(peer))

  /** Passes a signal on to the peer that it names, if both are in the same room. */
  pass(from: string, signal: AudioSignal) {
    const [one, other] = [this.peers.get(from), this.peers.get(signal.peer)]
    if (one?.room !== other?.room || !one || !other || !isHere(one) || !isHere(other)) return
    other.ears.signal(signal.with({ peer: from }))
  }

  /** Call when anything has changed: tells all windows of a room who speaks there now. Who has left hears nobody. */
  tell(room: Room) {
    const peers = this.peersIn(room)
    const here = peers.filter(isHere)
    const speakers = here
      .filter(isHeard)
      .map(({ id, userId, socket, isPaused }) =>
        AudioSpeaker.whole({ stream: `${room.id}_${userId}`, peer: id, line: socket?.id ?? '', isPaused }),
      )
    const now = AudioState.whole({ speakers, listeners: here.map(({ id }) => id) })
    for (const peer of peers) {
      if (here.includes(peer)) peer.ears.state(now)
      else if (peer.socket?.connected) peer.ears.state(AudioState.none)
      else this.peers.delete(peer.id)
    }
    if (this.hasListeners(room)) void letResidentsTalk(this.world, room)
  }

  /** Cuts a person's connections, as a bad network does. */
  cut(userId: number) {
    for (const peer of this.peers.values()) if (peer.userId === userId) peer.socket?.conn.close()
  }

  private open(socket: Socket) {
    const peer = this.recognise(socket)
    if (!peer) return socket.disconnect()
    // A refusal is for good: whoever comes too often waits for their turn, and hears the room then.
    if (!this.mayConnect(peer)) return void setTimeout(() => socket.connected && this.open(socket), AGAIN_MS)
    // A person has one voice: their new window takes the place of the old one.
    for (const old of this.peersIn(peer.room)) {
      if (old.userId !== peer.userId) continue
      this.peers.delete(old.id)
      if (old.id !== peer.id) old.socket?.disconnect()
    }
    this.peers.set(peer.id, peer)
    socket.on('microphone', (isOn: unknown, isInUse: unknown) => {
      const isOpen = isOn === true
      const isPaused = isOpen && isInUse === true
      if (peer.isOpen === isOpen && peer.isPaused === isPaused) return
      // Closing it is never refused: nobody is heard against their will.
      if (isOpen && !this.opening.admits(peer.userId)) return
      Object.assign(peer, { isOpen, isPaused })
      this.tell(peer.room)
    })
    socket.on('signal', (words: unknown) => this.hear(peer, AudioSignal.fromJson(words)))
    socket.on('disconnect', (reason) => {
      const isCurrent = this.peers.get(peer.id) === peer
      // A window that was only cut off stays: its voice may still go directly to others.
      if (isCurrent && (reason.includes('namespace') || !isHere(peer))) this.leave(peer.id)
    })
    this.tell(peer.room)
  }

  /** Passes on what a window sends, unless it floods the other: a phone would hear nobody any more. */
  private hear({ id, limits }: Peer, signal: AudioSignal) {
    const other = this.peers.get(signal.peer)
    if (!other || writeJson(signal.toJson()).length > LONGEST_SIGNAL) return
    if (!limits.signals.admits(other.userId) || (!signal.body && !limits.calls.admits(other.userId))) return
    this.pass(id, signal)
  }

  private mayConnect = ({ id, userId, room }: Peer) =>
    this.connecting.admits(userId) && (this.peers.has(id) || this.newWindows.admits(`${room.id}_${userId}`))

  private recognise(socket: Socket): Peer | null {
    try {
      const { channel, token, user, peer: id, isBack } = AudioHandshake.fromJson(socket.handshake.auth)
      const userId = Number(user)
      const roomId = Number(channel.split('_')[2])
      if (!this.world.rooms.has(roomId)) return null
      const room = liveRoom(this.world, roomId)
      if (room.channel !== channel || room.tokens.get(userId) !== token.split('.')[0]) {
        socket.emit('expired')
        return null
      }
      if (!id || id.length > LONGEST_NAME) return null
      const known = this.peers.get(id)
      if (known && (known.userId !== userId || known.room !== room)) return null
      // The person has gone on in another window meanwhile.
      const isTakenOver = ({ socket: other }: Peer) => isBack || other!.handshake.issued > socket.handshake.issued
      if (!known && this.peersIn(room).some((peer) => peer.userId === userId && isTakenOver(peer))) return null
      const ears: PeerListener = {
        state: (now) => socket.emit('state', now.toJson()),
        signal: (words) => socket.emit('signal', words.toJson()),
      }
      const { isOpen = false, isPaused = false, limits = newLimits() } = known ?? {}
      return { id, userId, room, ears, isOpen, isPaused, socket, limits }
    } catch {
      return null
    }
  }

  private peersIn = (room: Room) => [...this.peers.values()].filter((peer) => peer.room === room)
}

declare module '../World' {
  interface World {
    /** The voices in rooms; undefined while the cloud starts. */
    voices: Voices | undefined
  }
}

/** How a window, or a resident, hears from `Voices`. */
interface PeerListener {
  /** Who speaks now. Called each time that it may have changed. */
  state(now: AudioState): void
  signal(words: AudioSignal): void
}

/** A window of a person, or a resident, connected to the voices of a room. */
interface Peer {
  readonly id: string
  readonly userId: number
  readonly room: Room
  readonly ears: PeerListener
  /** Its microphone is on. Others hear it while the person sits. */
  isOpen: boolean
  isPaused: boolean
  /** Null for residents. One that was cut stays here until the next, or until the person has left the room. */
  socket: Socket | null
  /** How often it asks each other person for their voice, and sends them anything. */
  limits: { calls: RateLimit; signals: RateLimit }
}

/** How long a window waits that has come too soon. */
const AGAIN_MS = 1000
/** The id of a window is sent to everybody inside, with each change. */
const LONGEST_NAME = 100
/** A description of a connection for one voice has about 3000. */
const LONGEST_SIGNAL = 20_000

/** A listener looks twice a second whom they don't hear. To connect, two windows send each other some ten addresses. */
const newLimits = () => ({ calls: new RateLimit(30, 10_000), signals: new RateLimit(300, 10_000) })

const isHere = ({ room, userId }: Peer) => room.inside.has(userId) || room.isSeated(userId)
const isHeard = ({ room, userId, isOpen }: Peer) => isOpen && room.isSeated(userId)
