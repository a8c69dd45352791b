/*
 * Sends one track to one listener: the constructor starts the offer by itself, and `take` then
 * gets the listener's answer and candidates.
 */
import { closeConnection } from './closeConnection'
import type { SignalBody, VoiceLink } from './VoiceLinks'

/** The connection on which the own voice goes to one listener. */
export class OutgoingVoice implements VoiceLink {
  private connection = new RTCPeerConnection()

  constructor(track: MediaStreamTrack, send: (body: SignalBody) => void) {
    this.connection.onicecandidate = ({ candidate }) => candidate && send({ ...candidate.toJSON() })
    // This has to precede the offer, which would otherwise describe no audio. "sendonly" keeps
    // sound from coming back on this connection.
    this.connection.addTransceiver(track, { direction: 'sendonly' })
    void this.offer(send)
  }

  take = (body: SignalBody) =>
    'sdp' in body
      ? this.connection.setRemoteDescription(body as unknown as RTCSessionDescriptionInit)
      : this.connection.addIceCandidate(body)

  close = () => closeConnection(this.connection)

  private async offer(send: (body: SignalBody) => void) {
    // With nothing agreed yet, the call without an argument makes an offer.
    await this.connection.setLocalDescription()
    send({ ...this.connection.localDescription!.toJSON() })
  }
}
