import type { AudioSpeaker } from '../../models/audio'
import type { HearingLink, SignalBody, VoiceLinks } from './links'

/** How long a voice may be silent altogether: also from a quiet person something arrives fifty times a second. */
const SILENT_MS = 1000
/** How long one waits for the next step until somebody is heard, also on a slow network. */
const PATIENCE_MS = 5000

/** One attempt to hear somebody, and what came of it. */
export class Call {
  readonly id = crypto.randomUUID()
  private link: HearingLink | null = null
  private packets = 0
  private newsAt = Date.now()

  constructor(
    private speaker: AudioSpeaker,
    /** The own line, by which the speaker is asked: what was said before a cut may never have arrived. */
    private line: string | undefined,
    private links: VoiceLinks,
    private send: (call: string, speaker: AudioSpeaker, body: SignalBody | null) => void,
  ) {
    send(this.id, speaker, null)
  }

  get level() {
    return this.link?.level ?? 0
  }

  take(body: SignalBody) {
    this.newsAt = Date.now()
    this.link ??= this.links.hear((answer) => this.send(this.id, this.speaker, answer))
    return this.link.take(body)
  }

  /** Finds out whether the voice still arrives. */
  async listen() {
    const packets = (await this.link?.countPackets().catch(() => 0)) ?? 0
    if (packets > this.packets) this.newsAt = Date.now()
    this.packets = packets
  }

  /** Whether the speaker is heard by it, or may yet be. Otherwise they have to be called anew. */
  holds({ peer, line }: AudioSpeaker, ownLine: string | undefined): boolean {
    if (peer !== this.speaker.peer) return false
    const silentMs = Date.now() - this.newsAt
    if (this.packets > 0) return silentMs < SILENT_MS
    return line === this.speaker.line && ownLine === this.line && silentMs < PATIENCE_MS
  }

  close() {
    this.link?.close()
  }
}
