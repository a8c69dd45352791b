// A microphone that beeps, an ear for its beeps, and the connections of voices.

/** Long enough to be heard, short enough to be told from the next. */
const BEEP_MS = 60
const BEEP_HZ = 3000
const EACH_MS = 500

const now = () => performance.timeOrigin + performance.now()

/** A microphone that beeps twice a second. Gives the times at which it did. */
export function beepingMicrophone() {
  const context = new AudioContext()
  const [tone, door, out] = [context.createOscillator(), context.createGain(), context.createMediaStreamDestination()]
  tone.frequency.value = BEEP_HZ
  door.gain.value = 0
  tone.connect(door).connect(out)
  tone.start()
  const beeps: number[] = []
  setInterval(() => {
    const { currentTime } = context
    door.gain.setValueAtTime(0.8, currentTime)
    door.gain.setValueAtTime(0, currentTime + BEEP_MS / 1000)
    beeps.push(now())
  }, EACH_MS)
  navigator.mediaDevices.getUserMedia = async () =>
    new MediaStream(out.stream.getTracks().map((track) => track.clone()))
  navigator.permissions.query = async () => ({ state: 'granted' }) as PermissionStatus
  return { beeps, stream: out.stream }
}

/** The times at which a voice begins to beep. */
export function listenForBeeps(stream: MediaStream): number[] {
  const context = new AudioContext()
  const ear = context.createAnalyser()
  ear.fftSize = 256
  ear.smoothingTimeConstant = 0
  context.createMediaStreamSource(stream).connect(ear)
  const levels = new Uint8Array(ear.frequencyBinCount)
  const at = Math.round((BEEP_HZ / context.sampleRate) * ear.fftSize)
  const heard: number[] = []
  let wasLoud = false
  const channel = new MessageChannel() // timers wait for 4 ms
  channel.port1.onmessage = () => {
    ear.getByteFrequencyData(levels)
    const isLoud = levels[at]! > 150
    if (isLoud && !wasLoud) heard.push(now())
    wasLoud = isLoud
    setTimeout(() => channel.port2.postMessage(0), 1)
  }
  channel.port2.postMessage(0)
  return heard
}

/** All voices that arrive in this window, whoever plays them. */
export const arrived: MediaStream[] = []
const open = new Set<RTCPeerConnection>()
class Watched extends RTCPeerConnection {
  constructor(configuration?: RTCConfiguration) {
    super(configuration)
    open.add(this)
    this.addEventListener('track', ({ track }) => arrived.push(new MediaStream([track])))
  }
  override close() {
    open.delete(this)
    super.close()
  }
}
globalThis.RTCPeerConnection = Watched

export const openConnections = () => open.size
