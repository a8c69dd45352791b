import type { WantedMicrophone } from './microphone'

// The door to the voices in rooms.

/** What happens in a voice room. */
export interface AudioEvents {
  /** The first call has the streams that exist already. */
  onStreams(added: readonly string[], deleted: readonly string[]): void
  /**
   * Several times a second: how loud each stream is, the own one too, from 0 to 100. Above 10 somebody talks. Null: they
   * record something else, and nobody hears them.
   */
  onLevels(levels: ReadonlyMap<string, number | null>): void
  /** `expired`: after a lost connection the service lets the person in only with a new token. */
  onState(state: 'connected' | 'reconnecting' | 'expired' | 'ended'): void
  /** The microphone could not be opened, or was taken away: it stays closed until it is wanted `open` again. */
  onMicrophoneRefused(error: unknown): void
  onMicrophoneLost(): void
}

/** A voice room that one has entered. */
export interface AudioRoom {
  /**
   * What the room gets of the microphone from now on, however long that takes to open. While anything is recorded, the
   * room hears nothing; while it is `muted`, nothing else in the app may record either.
   */
  setMicrophone(wanted: WantedMicrophone): void
  /** Plays a stream, as soon as it exists. A second call does nothing. */
  play(stream: string): void
  stopPlaying(stream: string): void
  /** Call when the network is back: a lost connection is opened again at once. */
  reconnect(): void
  leave(): void
}

export interface RoomToEnter {
  channel: string
  token: string
  userId: string
  /** The name under which the others hear the person. */
  stream: string
  /** Gives entering up. */
  signal: AbortSignal
}

/** The service that carries voices between people. */
export interface AudioService {
  /** Gives the room, or the reason why the person may not enter. Without a network it waits. */
  enter(room: RoomToEnter, events: AudioEvents): Promise<AudioRoom | string>
}

/** Why nobody is heard in a browser without WebRTC, as on an iPhone in Lockdown Mode. */
export const NO_VOICES = 'no WebRTC'

/** Voices go directly between windows by WebRTC. At `url` the windows find each other. */
export const browserAudio = (url: string): AudioService => ({
  async enter(room, events) {
    if (!('RTCPeerConnection' in globalThis)) return NO_VOICES
    const { WebRtcRoom } = await import('./webrtc/WebRtcRoom')
    if (room.signal.aborted) return 'given up'
    return WebRtcRoom.enter(url, room, events)
  },
})
