/*
 * Receives one voice: `take` is fed the speaker's offer and candidates, answers through `send`,
 * and the arriving track is played by an audio element. The offer has to be taken before the
 * candidates, which need a remote description.
 */
import { letGo } from './letGo'
import { toLevel } from './toLevel'

type Send = (body: RTCSessionDescriptionInit | RTCIceCandidateInit) => void

const isDescription = (body: object): body is RTCSessionDescriptionInit => 'sdp' in body

/** The way of one voice to this window. The speaker offers, this side answers. */
export class Hearing {
  private connection = new RTCPeerConnection()
  private sound = new Audio()
  private heardLast: number | undefined

  constructor(
    readonly speaker: string,
    private send: Send,
    onLost: () => void,
  ) {
    this.connection.onicecandidate = ({ candidate }) => candidate && send(candidate.toJSON())
    // A track may come without a stream, and the audio element needs one.
    this.connection.ontrack = ({ streams, track }) => this.play(streams[0] ?? new MediaStream([track]))
    this.connection.onconnectionstatechange = () => this.connection.connectionState === 'failed' && onLost()
  }

  async take(body: object) {
    if (!isDescription(body)) return this.connection.addIceCandidate(body)
    await this.connection.setRemoteDescription(body)
    // Without an argument this makes the answer, which is possible only once the offer has been
    // set.
    await this.connection.setLocalDescription()
    this.send(this.connection.localDescription!.toJSON())
  }

  get level(): number {
    const [source] = this.connection.getReceivers()[0]?.getSynchronizationSources() ?? []
    // What came last is told for seconds after the voice has stopped.
    const isNew = source?.rtpTimestamp !== this.heardLast
    // Reading changes the state: a second read before new sound arrives gives 0. Before there is a
    // receiver both stamps are undefined, which gives 0 as well.
    this.heardLast = source?.rtpTimestamp
    return isNew ? toLevel(source?.audioLevel ?? 0) : 0
  }

  close() {
    letGo(this.connection)
    // A `take` that is still waiting may get to its end after this; its answer then goes nowhere.
    this.send = () => {}
    this.sound.srcObject = null
    // Otherwise a tap after the end would still call `play()`.
    removeEventListener('pointerup', this.playAgain)
  }

  private play(stream: MediaStream) {
    this.sound.srcObject = stream
    this.playAgain()
  }

  /** A browser plays nothing before the first tap. */
  private playAgain = () => {
    this.sound.play().catch(({ name }) => {
      if (name === 'NotAllowedError') addEventListener('pointerup', this.playAgain, { once: true })
    })
  }
}
