/** What happens in a room of voices. */
export interface AudioEvents {
  /** Those that are there already come first. */
  onStreams(added: readonly string[], deleted: readonly string[]): void
  /** Several times a second how loud each stream is, the own one too: 0 to 100. Above 10 somebody talks. */
  onLevels(levels: ReadonlyMap<string, number>): void
  onState(state: 'connected' | 'reconnecting' | 'ended'): void
  /** It was unplugged, or taken away by the system: nobody hears the person any more. */
  onMicrophoneLost(): void
}

export interface AudioRoom {
  /** The microphone opens and closes with the stream, and the room hears nothing of what is recorded meanwhile. Twice is once. Fails when there is none, or the person refuses. */
  publish(stream: string): Promise<void>
  unpublish(): void
  /** Waits for a stream that is not there yet. Twice is once. */
  play(stream: string): void
  stopPlaying(stream: string): void
  /** While it is muted nothing else records either. */
  setMicMuted(isMuted: boolean): void
  /** There is a network again: one that was cut tries at once. */
  comeBack(): void
  leave(): void
}

/** Carries voices. */
export interface AudioService {
  /** Gives the room, or why one may not enter. */
  enter(room: { channel: string; token: string; userId: string }, events: AudioEvents): Promise<AudioRoom | string>
}

/** Why nobody is heard in a browser without WebRTC, as on an iPhone in Lockdown Mode. */
export const NO_VOICES = 'no WebRTC'

/** From window to window. `url` is where they find each other. */
export const browserAudio = (url: string): AudioService => ({
  async enter(room, events) {
    if (!('RTCPeerConnection' in globalThis)) return NO_VOICES
    const { WebRtcRoom } = await import('./webrtc/WebRtcRoom')
    return WebRtcRoom.enter(url, room, events)
  },
})
