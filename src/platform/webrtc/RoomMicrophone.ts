/*
 * Holds the microphone's track, which `webRtcLinks.speak` passes to each listener's connection,
 * and measures its loudness on each read of `level`.
 */
import { browserMicrophone } from '../microphone'
import { toLevel } from './toLevel'
import type { OpenMicrophone } from './VoiceLinks'

/** The microphone while it is open for a voice room, and how loud the person is. */
export class RoomMicrophone implements OpenMicrophone {
  onLost = () => {}
  private context = new AudioContext()
  private meter = this.context.createAnalyser()
  private samples = new Float32Array(this.meter.fftSize)

  private constructor(readonly track: MediaStreamTrack) {
    this.context.createMediaStreamSource(new MediaStream([track])).connect(this.meter)
    // `onLost` is looked up when the event fires, so the room can set it after opening. Stopping
    // the track in `close` fires no "ended", so the room's own closing does not count as a loss.
    track.onended = () => this.onLost()
  }

  static open = async () => new RoomMicrophone(await browserMicrophone.openForRoom())

  get level(): number {
    // A phone call suspends it.
    if (this.context.state !== 'running') void this.context.resume()
    this.meter.getFloatTimeDomainData(this.samples)
    const power = this.samples.reduce((sum, sample) => sum + sample * sample, 0) / this.samples.length
    return toLevel(Math.sqrt(power))
  }

  get isPaused() {
    return browserMicrophone.isRecorded
  }

  close() {
    // This ends the capture; closing the context alone would leave the track live.
    this.track.stop()
    void this.context.close()
  }
}
