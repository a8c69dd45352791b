/*
 * Receives one speaker's voice on a borrowed player. `Call` hands each signal to `take`, which
 * answers an offer and adds anything else as a candidate, and it compares the results of
 * `countPackets` to learn whether the voice still arrives.
 */
import { givePlayerBack, playVoice, takePlayer } from '../players'
import { closeConnection } from './closeConnection'
import { toLevel } from './toLevel'
import type { IncomingVoiceLink, SignalBody } from './VoiceLinks'

const isDescription = (body: object): body is RTCSessionDescriptionInit => 'sdp' in body

/** The connection on which one speaker's voice comes to this window. The speaker offers, this side answers. */
export class IncomingVoice implements IncomingVoiceLink {
  private connection = new RTCPeerConnection()
  private player = takePlayer()
  private heardLast: number | undefined

  constructor(private send: (body: SignalBody) => void) {
    this.connection.onicecandidate = ({ candidate }) => candidate && send({ ...candidate.toJSON() })
    this.connection.ontrack = ({ streams, track }) => playVoice(this.player, streams[0] ?? new MediaStream([track]))
  }

  async take(body: SignalBody) {
    // Candidates need a remote description, so the offer has to come first.
    if (!isDescription(body)) return this.connection.addIceCandidate(body)
    await this.connection.setRemoteDescription(body)
    await this.connection.setLocalDescription()
    this.send({ ...this.connection.localDescription!.toJSON() })
  }

  get level(): number {
    const [source] = this.connection.getReceivers()[0]?.getSynchronizationSources() ?? []
    // The browser repeats the last level for seconds after the voice has stopped.
    const isNew = source?.rtpTimestamp !== this.heardLast
    // Each read moves this mark, so two reads between packets give the level and then 0.
    // `WebRtcRoom` reads every 200 ms, while a speaking person's packets come far more often.
    this.heardLast = source?.rtpTimestamp
    return isNew ? toLevel(source?.audioLevel ?? 0) : 0
  }

  /**
   * The total since the connection began, not since the last check. Before the offer has brought a
   * receiver it is 0, which `Call` takes as "still opening" and meets with more patience.
   */
  async countPackets() {
    const reports = await this.connection.getReceivers()[0]?.getStats()
    let count = 0
    reports?.forEach((report) => {
      if (report.type === 'inbound-rtp') count = report.packetsReceived
    })
    return count
  }

  close() {
    closeConnection(this.connection)
    // An answer still in the making when the connection ends is dropped here.
    this.send = () => {}
    givePlayerBack(this.player)
  }
}
