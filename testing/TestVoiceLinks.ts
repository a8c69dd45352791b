import type { IncomingVoiceLink, SignalBody, VoiceLink, VoiceLinks } from '../src/platform/webrtc/VoiceLinks'

/** One connection, from the offer on. */
interface Connection {
  speaker: number
  listener: number
  /** When both ends had agreed, and when one of them closed or lost its network. */
  since: number
  until: number
}

const PACKET_MS = 20

/**
 * Stands in for the WebRTC connections between windows. As there, a voice arrives once both ends have agreed, neither
 * end learns that the other has closed, and a phone whose network was gone has another address afterwards.
 */
export class TestVoiceLinks {
  private connections: Connection[] = []

  /** Whom somebody hears now. A speaker heard over two connections is in the list twice. */
  heardBy = (userId: number) =>
    this.connections
      .filter(({ listener, since, until }) => listener === userId && since < Date.now() && until > Date.now())
      .map(({ speaker }) => speaker)
      .sort()

  /** Ends all connections of somebody, as when their phone loses its network. */
  cut(userId: number) {
    for (const connection of this.connections)
      if (connection.speaker === userId || connection.listener === userId) this.end(connection)
  }

  linksOf = (userId: number): VoiceLinks => ({
    openMicrophone: async () => ({ level: 50, isPaused: false, onLost() {}, close() {} }),
    speak: (_, send) => this.speak(userId, send),
    hear: (send) => this.hear(userId, send),
  })

  private speak(speaker: number, send: (body: SignalBody) => void): VoiceLink {
    const connection = { speaker, listener: 0, since: Number.POSITIVE_INFINITY, until: Number.POSITIVE_INFINITY }
    const number = this.connections.push(connection) - 1
    send({ type: 'offer', number })
    return {
      take: async () => void (connection.since = Date.now()),
      close: () => this.end(connection),
    }
  }

  private hear(listener: number, send: (body: SignalBody) => void): IncomingVoiceLink {
    let connection: Connection | null = null
    return {
      get level() {
        return 0
      },
      take: async (body) => {
        connection = this.connections[body.number as number]!
        connection.listener = listener
        send({ type: 'answer' })
      },
      countPackets: async () =>
        connection
          ? Math.max(0, Math.floor((Math.min(connection.until, Date.now()) - connection.since) / PACKET_MS))
          : 0,
      close: () => connection && this.end(connection),
    }
  }

  private end = (connection: Connection) => void (connection.until = Math.min(connection.until, Date.now()))
}
