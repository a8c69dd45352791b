import type { AudioSignal } from '../../models/audio'
import { IncomingVoice } from './IncomingVoice'
import { OutgoingVoice } from './OutgoingVoice'
import { OwnVoice } from './OwnVoice'

/** Opens the connections between windows. Tests have one without WebRTC. */
export interface VoiceLinks {
  openMicrophone(): Promise<OpenMicrophone>
  /** Connects to one listener, by an offer. */
  speak(voice: OpenMicrophone, send: Send): Link
  /** Connects to one speaker, by answering their offer. */
  hear(send: Send): IncomingLink
}

/** What two windows exchange to connect: WebRTC's descriptions and candidates. */
export type SignalBody = NonNullable<AudioSignal['body']>
type Send = (body: SignalBody) => void

/** One end of the connection that carries one voice from one window to another. */
export interface Link {
  take(body: SignalBody): Promise<void>
  close(): void
}

/** The listener's end. */
export interface IncomingLink extends Link {
  /** How loud the voice is now, from 0 to 100. */
  readonly level: number
  /** How many packets have arrived so far. Silence sends packets, too. */
  countPackets(): Promise<number>
}

/** The open microphone. */
export interface OpenMicrophone {
  readonly level: number
  /** Something else is being recorded: the room hears nothing. */
  readonly isPaused: boolean
  /** The system took the microphone away. */
  onLost: () => void
  close(): void
}

export const webRtcLinks: VoiceLinks = {
  openMicrophone: OwnVoice.open,
  speak: (voice, send) => new OutgoingVoice((voice as OwnVoice).track, send),
  hear: (send) => new IncomingVoice(send),
}
