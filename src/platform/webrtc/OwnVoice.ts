/*
 * Opens the microphone and measures its loudness from the latest samples whenever `level` is read.
 */
import { toLevel } from './toLevel'

const SOUND = { echoCancellation: true, noiseSuppression: true, autoGainControl: true }

/** The open microphone. */
export class OwnVoice {
  private context = new AudioContext()
  private meter = this.context.createAnalyser()
  private samples = new Float32Array(this.meter.fftSize)

  private constructor(readonly track: MediaStreamTrack) {
    // The meter is not connected to the speakers, so the person does not hear themselves.
    this.context.createMediaStreamSource(new MediaStream([track])).connect(this.meter)
  }

  static async open() {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: SOUND })
    return new OwnVoice(stream.getAudioTracks()[0]!)
  }

  get level(): number {
    this.meter.getFloatTimeDomainData(this.samples)
    // The mean of the squares, as plain samples swing around 0 and would cancel out: 0.5 and -0.5
    // give 0.25, whose root is 0.5.
    const power = this.samples.reduce((sum, sample) => sum + sample * sample, 0) / this.samples.length
    return toLevel(Math.sqrt(power))
  }

  close() {
    this.track.stop()
    void this.context.close()
  }
}
