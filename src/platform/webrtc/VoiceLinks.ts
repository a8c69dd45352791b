import type { AudioSignal } from '../../models/audio'
import { IncomingVoice } from './IncomingVoice'
import { OutgoingVoice } from './OutgoingVoice'
import { RoomMicrophone } from './RoomMicrophone'

/** Opens the connections between windows. Tests have one without WebRTC. */
export interface VoiceLinks {
  openMicrophone(): Promise<OpenMicrophone>
  /** Connects to one listener, by an offer. */
  speak(microphone: OpenMicrophone, send: Send): VoiceLink
  /** Connects to one speaker, by answering their offer. */
  hear(send: Send): IncomingVoiceLink
}

/** What two windows exchange to connect: WebRTC's descriptions and candidates. */
export type SignalBody = NonNullable<AudioSignal['body']>
type Send = (body: SignalBody) => void

/** One end of the connection that carries one voice from one window to another. */
export interface VoiceLink {
  take(body: SignalBody): Promise<void>
  close(): void
}

/** The listener's end. */
export interface IncomingVoiceLink extends VoiceLink {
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
  openMicrophone: RoomMicrophone.open,
  speak: (microphone, send) => new OutgoingVoice((microphone as RoomMicrophone).track, send),
  hear: (send) => new IncomingVoice(send),
}
