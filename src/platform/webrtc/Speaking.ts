/*
 * Sends one track to one listener: an offer goes out on construction, and `take` accepts the
 * answer and the candidates that come back.
 */
import { letGo } from './letGo'
import type { Link, SignalBody } from './links'

/** The way of the own voice to one listener. */
export class Speaking implements Link {
  private connection = new RTCPeerConnection()

  constructor(track: MediaStreamTrack, send: (body: SignalBody) => void) {
    this.connection.onicecandidate = ({ candidate }) => candidate && send({ ...candidate.toJSON() })
    // The track has to be there before the offer is made, or the offer would hold no audio.
    this.connection.addTransceiver(track, { direction: 'sendonly' })
    void this.offer(send)
  }

  take = (body: SignalBody) =>
    'sdp' in body
      ? this.connection.setRemoteDescription(body as unknown as RTCSessionDescriptionInit)
      : this.connection.addIceCandidate(body)

  close = () => letGo(this.connection)

  private async offer(send: (body: SignalBody) => void) {
    await this.connection.setLocalDescription()
    send({ ...this.connection.localDescription!.toJSON() })
  }
}
