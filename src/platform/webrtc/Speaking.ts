import { letGo } from './letGo'

type Send = (body: RTCSessionDescriptionInit | RTCIceCandidateInit) => void

/** The way of the own voice to one listener. */
export class Speaking {
  private connection = new RTCPeerConnection()

  constructor(track: MediaStreamTrack, send: Send) {
    this.connection.onicecandidate = ({ candidate }) => candidate && send(candidate.toJSON())
    this.connection.addTransceiver(track, { direction: 'sendonly' })
    void this.offer(send)
  }

  take = (body: object) =>
    'sdp' in body
      ? this.connection.setRemoteDescription(body as RTCSessionDescriptionInit)
      : this.connection.addIceCandidate(body)

  close = () => letGo(this.connection)

  private async offer(send: Send) {
    await this.connection.setLocalDescription()
    send(this.connection.localDescription!.toJSON())
  }
}
