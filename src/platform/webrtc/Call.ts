import type { AudioSpeaker } from '../../models/audio'
import type { IncomingVoiceLink, SignalBody, VoiceLinks } from './VoiceLinks'

/** A connection without packets for this long is dead: also from a quiet person fifty arrive each second. */
const SILENT_MS = 1000
/** How long a connection may take for each step while it opens, also on a slow network. */
const PATIENCE_MS = 5000

/** The listener's side of a connection to one speaker: asks for their voice, and knows whether it still arrives. */
export class Call {
  readonly id = crypto.randomUUID()
  private link: IncomingVoiceLink | null = null
  private packets = 0
  private newsAt = performance.now()

  constructor(
    private speaker: AudioSpeaker,
    /** The id of the own socket. Signals from before a reconnect may be lost, so a new id needs a new call. */
    private socketId: string | undefined,
    private links: VoiceLinks,
    private send: (call: string, speaker: AudioSpeaker, body: SignalBody | null) => void,
  ) {
    send(this.id, speaker, null)
  }

  get level() {
    return this.link?.level ?? 0
  }

  take(body: SignalBody) {
    this.newsAt = performance.now()
    this.link ??= this.links.hear((answer) => this.send(this.id, this.speaker, answer))
    return this.link.take(body)
  }

  /** Checks whether the voice still arrives. */
  async checkPackets() {
    const packets = (await this.link?.countPackets().catch(() => 0)) ?? 0
    if (packets > this.packets) this.newsAt = performance.now()
    this.packets = packets
  }

  /** False when it is dead or has taken too long: then the speaker has to be called again. */
  isAlive({ peer, line }: AudioSpeaker, ownSocketId: string | undefined): boolean {
    if (peer !== this.speaker.peer) return false
    const silentMs = performance.now() - this.newsAt
    if (this.packets > 0) return silentMs < SILENT_MS
    return line === this.speaker.line && ownSocketId === this.socketId && silentMs < PATIENCE_MS
  }

  close() {
    this.link?.close()
  }
}
