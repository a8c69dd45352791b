import type { HearingLink, Link, SignalBody, VoiceLinks } from '../src/platform/webrtc/links'

/** One connection, from the offer on. */
interface Path {
  speaker: number
  listener: number
  /** When both ends had agreed, and when one of them closed or lost its network. */
  since: number
  until: number
}

const PACKET_MS = 20

/**
 * What lies between windows, as WebRTC has it: a voice arrives once both ends have agreed, neither end learns that the
 * other has closed, and a phone whose network was gone has another address afterwards.
 */
export class TestAir {
  private paths: Path[] = []

  /** Whom somebody hears now: twice whom they hear twice. */
  heardBy = (userId: number) =>
    this.paths
      .filter(({ listener, since, until }) => listener === userId && since < Date.now() && until > Date.now())
      .map(({ speaker }) => speaker)
      .sort()

  /** The phone has no network any more, or is gone. */
  cut(userId: number) {
    for (const path of this.paths) if (path.speaker === userId || path.listener === userId) this.end(path)
  }

  linksOf = (userId: number): VoiceLinks => ({
    openMicrophone: async () => ({ level: 50, onLost() {}, close() {} }),
    speak: (_, send) => this.speak(userId, send),
    hear: (send) => this.hear(userId, send),
  })

  private speak(speaker: number, send: (body: SignalBody) => void): Link {
    const path = { speaker, listener: 0, since: Number.POSITIVE_INFINITY, until: Number.POSITIVE_INFINITY }
    const number = this.paths.push(path) - 1
    send({ type: 'offer', number })
    return {
      take: async () => void (path.since = Date.now()),
      close: () => this.end(path),
    }
  }

  private hear(listener: number, send: (body: SignalBody) => void): HearingLink {
    let path: Path | null = null
    return {
      get level() {
        return 0
      },
      take: async (body) => {
        path = this.paths[body.number as number]!
        path.listener = listener
        send({ type: 'answer' })
      },
      countPackets: async () =>
        path ? Math.max(0, Math.floor((Math.min(path.until, Date.now()) - path.since) / PACKET_MS)) : 0,
      close: () => path && this.end(path),
    }
  }

  private end = (path: Path) => void (path.until = Math.min(path.until, Date.now()))
}
