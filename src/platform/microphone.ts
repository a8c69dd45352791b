import { toWav } from './toWav'

/** A recording that is running. */
export interface Recording {
  /** How many bytes there are so far. */
  readonly size: number
  /** Ends the recording and gives its sound file. */
  stop(): Promise<Blob>
}

export interface Microphone {
  /** Set while the person is muted in a voice room: nothing else may record them then. */
  isMuted: boolean
  record(): Promise<Recording>
}

// Formats that every phone plays. Firefox records neither: its recordings are turned into WAV.
const FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']
const BITS_PER_SECOND = 64_000
const PIECE_MS = 200
const SOUND = { echoCancellation: true, noiseSuppression: true, autoGainControl: true }

const openTrack = async (audio: MediaTrackConstraints | true) =>
  (await navigator.mediaDevices.getUserMedia({ audio })).getAudioTracks()[0]!

/** The microphone, shared by recordings and the voice room. While anything is recorded, the room hears nothing. */
class BrowserMicrophone implements Microphone {
  private forRoom: MediaStreamTrack | null = null
  private isQuiet = false
  private recordings = 0

  get isMuted() {
    return this.isQuiet
  }
  set isMuted(isMuted) {
    this.isQuiet = isMuted
    this.updateRoomTrack()
  }

  /** The track for a voice room. It is silent while the person is muted, or anything is recorded. */
  async openForRoom() {
    this.forRoom = await openTrack(SOUND)
    this.updateRoomTrack()
    return this.forRoom
  }

  async record(): Promise<Recording> {
    this.countRecordings(+1)
    try {
      return await this.begin()
    } catch (error) {
      this.countRecordings(-1)
      throw error
    }
  }

  private async begin(): Promise<Recording> {
    // Some phones take the microphone away from the room when it is opened a second time.
    const track = this.forRoom?.readyState === 'live' ? this.forRoom.clone() : await openTrack(true)
    track.enabled = true
    const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format))
    const recorder = new MediaRecorder(new MediaStream([track]), { mimeType, audioBitsPerSecond: BITS_PER_SECOND })
    const pieces: Blob[] = []
    const ended = new Promise((settle) => recorder.addEventListener('stop', settle))
    recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
    recorder.start(PIECE_MS)
    return {
      get size() {
        return pieces.reduce((sum, piece) => sum + piece.size, 0)
      },
      stop: async () => {
        // An unplugged microphone has ended it already.
        if (recorder.state !== 'inactive') recorder.stop()
        await ended
        track.stop()
        this.countRecordings(-1)
        const voice = new Blob(pieces, { type: recorder.mimeType })
        return mimeType || voice.size === 0 ? voice : toWav(voice)
      },
    }
  }

  private countRecordings(change: 1 | -1) {
    this.recordings += change
    this.updateRoomTrack()
  }

  private updateRoomTrack() {
    if (this.forRoom) this.forRoom.enabled = !this.isQuiet && this.recordings === 0
  }
}

export const browserMicrophone = new BrowserMicrophone()
