import { vi } from 'vitest'

/** Stands in for the phone's microphone, and for what the browser does with its sound. */
export class TestMicrophone {
  readonly tracks = new Set<TestTrack>()
  /** How long it takes to open. */
  opensInMs = 0
  /** How many recordings are running. */
  recorders = 0

  /** Call before the app asks for the microphone. */
  install() {
    const device = this
    vi.stubGlobal('navigator', { ...navigator, mediaDevices: { getUserMedia: () => device.open() } })
    vi.stubGlobal(
      'MediaStream',
      class {
        constructor(readonly tracks: TestTrack[]) {}
      },
    )
    vi.stubGlobal(
      'AudioContext',
      class {
        state = 'running'
        createAnalyser = () => ({ fftSize: 1, getFloatTimeDomainData: (samples: Float32Array) => samples.fill(0.1) })
        createMediaStreamSource = () => ({ connect() {} })
        close() {}
      },
    )
    vi.stubGlobal(
      'MediaRecorder',
      class extends EventTarget {
        static isTypeSupported = () => true
        state = 'inactive'
        mimeType = 'audio/mp4'
        constructor({ tracks }: { tracks: TestTrack[] }) {
          super()
          tracks[0]!.addEventListener('ended', () => this.stop())
        }
        start() {
          this.state = 'recording'
          device.recorders++
        }
        stop() {
          if (this.state === 'inactive') return
          this.state = 'inactive'
          device.recorders--
          queueMicrotask(() => {
            this.dispatchEvent(Object.assign(new Event('dataavailable'), { data: new Blob(['voice']) }))
            this.dispatchEvent(new Event('stop'))
          })
        }
      },
    )
  }

  unplug() {
    for (const track of this.tracks) track.unplug()
  }

  private async open() {
    await new Promise((go) => setTimeout(go, this.opensInMs))
    const track = new TestTrack(this)
    return { getAudioTracks: () => [track] }
  }
}

/** A track of the phone's microphone. Unplugging ends it and its copies; `stop()` ends this one without an event. */
class TestTrack extends EventTarget {
  readyState = 'live'
  enabled = true
  onended: (() => void) | null = null
  constructor(private device: TestMicrophone) {
    super()
    device.tracks.add(this)
  }
  clone = () => Object.assign(new TestTrack(this.device), { enabled: this.enabled, readyState: this.readyState })
  stop = () => void (this.readyState = 'ended')
  unplug() {
    if (this.readyState === 'ended') return
    this.stop()
    this.onended?.()
    this.dispatchEvent(new Event('ended'))
  }
}
