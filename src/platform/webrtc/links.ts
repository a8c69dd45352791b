import type { AudioSignal } from '../../models/audio'
import { Hearing } from './Hearing'
import { OwnVoice } from './OwnVoice'
import { Speaking } from './Speaking'

/** Descriptions and candidates, as the browser makes them. */
export type SignalBody = NonNullable<AudioSignal['body']>
type Send = (body: SignalBody) => void

/** One end of the connection on which one voice goes from one window to another. */
export interface Link {
  take(body: SignalBody): Promise<void>
  close(): void
}

export interface HearingLink extends Link {
  /** How loud the voice is now, from 0 to 100. */
  readonly level: number
  /** How much of it has arrived so far: silence arrives as well. */
  countPackets(): Promise<number>
}

/** The open microphone. */
export interface Voice {
  readonly level: number
  /** The system took the microphone away. */
  onLost: () => void
  close(): void
}

/** What carries voices between windows, once these have found each other. */
export interface VoiceLinks {
  openMicrophone(): Promise<Voice>
  /** Offers the voice to one listener. */
  speak(voice: Voice, send: Send): Link
  /** Answers an offer. */
  hear(send: Send): HearingLink
}

export const webRtcLinks: VoiceLinks = {
  openMicrophone: OwnVoice.open,
  speak: (voice, send) => new Speaking((voice as OwnVoice).track, send),
  hear: (send) => new Hearing(send),
}
