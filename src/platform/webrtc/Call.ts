import type { AudioSpeaker } from '../../models/audio'
import type { IncomingVoiceLink, SignalBody, VoiceLinks } from './VoiceLinks'

/** A connection without packets for this long is dead: also from a quiet person fifty arrive each second. */
const SILENT_MS = 1000
/** Where a new call takes longer than that, the voice of this one is sooner back. */
const LONGEST_SILENT_MS = 3000
/** How long a connection may take for each step while it opens. */
const PATIENCE_MS = 5000
/** The same where the speaker's answers take longer than that. */
const LONGEST_PATIENCE_MS = 12_000

/** How long the last answer to a call took, for all calls of a room. */
export interface Pace {
  answerMs: number
}

/** The listener's side of a connection to one speaker: asks for their voice, and knows whether it still arrives. */
export class Call {
  readonly id = crypto.randomUUID()
  private link: IncomingVoiceLink | null = null
  private packets = 0
  private readonly calledAt = performance.now()
  private newsAt = this.calledAt
  private isAnswered = false

  constructor(
    private speaker: AudioSpeaker,
    /** The id of the own socket. Signals from before a reconnect may be lost, so a new id needs a new call. */
    private socketId: string | undefined,
    private links: VoiceLinks,
    private send: (call: string, speaker: AudioSpeaker, body: SignalBody | null) => void,
    private pace: Pace,
  ) {
    send(this.id, speaker, null)
  }

  get level() {
    return this.link?.level ?? 0
  }

  /** Call also when an answer comes too late: the next call waits longer, or nobody would ever be heard. */
  noteAnswer() {
    if (!this.isAnswered) this.pace.answerMs = performance.now() - this.calledAt
    this.isAnswered = true
  }

  take(body: SignalBody) {
    this.noteAnswer()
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
    const { answerMs } = this.pace
    if (this.packets > 0) return silentMs < Math.min(Math.max(SILENT_MS, answerMs), LONGEST_SILENT_MS)
    const patienceMs = Math.min(Math.max(PATIENCE_MS, 2 * answerMs), LONGEST_PATIENCE_MS)
    return line === this.speaker.line && ownSocketId === this.socketId && silentMs < patienceMs
  }

  close() {
    this.link?.close()
  }
}
