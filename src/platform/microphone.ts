import { muteVoices } from './players'
import { openTabConnection } from './tabs'
import { toWav } from './toWav'

/** A recording that is running. */
export interface Recording {
  /** How many bytes there are so far. */
  readonly size: number
  /** Ends the recording and gives its sound file. */
  stop(): Promise<Blob>
}

export interface Microphone {
  /** True while the person has muted themselves on a seat: nothing else may record them then. */
  readonly isMuted: boolean
  /** `onLost` is called when the microphone is unplugged, or a phone call takes it: nothing is heard from then on. */
  record(onLost: () => void): Promise<Recording>
}

/** What a voice room gets of the microphone. `closed`: the person has no seat. */
export type WantedMicrophone = 'closed' | 'muted' | 'open'

// Formats that every phone plays. Firefox records neither: its recordings are turned into WAV.
const FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']
const BITS_PER_SECOND = 64_000
const PIECE_MS = 200
const SOUND = { echoCancellation: true, noiseSuppression: true, autoGainControl: true }
/** How often a tab says that it records. The others believe it for a little longer: it may close without a word. */
const TELL_MS = 1000
const BELIEVE_MS = 2500

/**
 * The phone's only microphone, shared by recordings and the voice room. While anything is recorded, in this tab or in
 * another, the room hears nothing of it, and the voices of the room are silent.
 */
class BrowserMicrophone implements Microphone {
  /** Called each second while another tab records: what plays here would stand in it. */
  onRecordedElsewhere = () => {}
  private wanted: WantedMicrophone = 'closed'
  private forRoom: MediaStreamTrack | null = null
  private recordings = 0
  private isRecordedElsewhere = false
  /** All tracks that were opened and have not ended. */
  private tracks: readonly MediaStreamTrack[] = []
  private opening: Promise<MediaStreamTrack> | null = null
  private tabs = openTabConnection<boolean>('recording')
  private timer: ReturnType<typeof setInterval> | undefined

  constructor() {
    let forget: ReturnType<typeof setTimeout> | undefined
    const hear = (isRecorded: boolean) => {
      clearTimeout(forget)
      if (isRecorded) forget = setTimeout(hear, BELIEVE_MS, false)
      this.isRecordedElsewhere = isRecorded
      if (isRecorded) this.onRecordedElsewhere()
      this.update()
    }
    this.tabs.listen(hear)
  }

  get isMuted() {
    return this.wanted === 'muted'
  }

  /** True while anything is recorded, in this tab or in another. */
  get isRecorded() {
    return this.recordings > 0 || this.isRecordedElsewhere
  }

  /** Holds at once, also for a track that is still being opened. */
  setWantedByRoom(wanted: WantedMicrophone) {
    this.wanted = wanted
    this.update()
  }

  /** The track for a voice room. */
  async openForRoom() {
    this.forRoom = await this.open()
    this.update()
    return this.forRoom
  }

  async record(onLost: () => void): Promise<Recording> {
    const track = await this.open()
    try {
      return this.recordTrack(track, onLost)
    } catch (error) {
      track.stop()
      throw error
    }
  }

  private recordTrack(track: MediaStreamTrack, onLost: () => void): Recording {
    track.enabled = true
    for (const loss of ['ended', 'mute']) track.addEventListener(loss, onLost)
    const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format))
    const recorder = new MediaRecorder(new MediaStream([track]), { mimeType, audioBitsPerSecond: BITS_PER_SECOND })
    const pieces: Blob[] = []
    const ended = new Promise((settle) => recorder.addEventListener('stop', settle))
    recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
    recorder.start(PIECE_MS)
    // No sooner: while the microphone opens, which may take long, a room sounds on.
    this.countRecordings(+1)
    return {
      get size() {
        return pieces.reduce((sum, piece) => sum + piece.size, 0)
      },
      stop: async () => {
        // An unplugged microphone has ended it already.
        if (recorder.state !== 'inactive') recorder.stop()
        this.countRecordings(-1)
        await ended
        track.stop()
        const voice = new Blob(pieces, { type: recorder.mimeType })
        return mimeType || voice.size === 0 ? voice : toWav(voice)
      },
    }
  }

  // Some phones take the microphone away from the first who uses it when it is opened a second time.
  private async open(): Promise<MediaStreamTrack> {
    this.tracks = this.tracks.filter(isLive)
    const open = this.tracks[0]
    if (!open) this.opening ??= openTrack().finally(() => (this.opening = null))
    const source = open ?? (await this.opening!)
    const track = this.tracks.includes(source) ? source.clone() : source
    this.tracks = [...this.tracks, track]
    return track
  }

  private countRecordings(change: 1 | -1) {
    this.recordings += change
    const isRecorded = this.recordings > 0
    clearInterval(this.timer)
    if (isRecorded) this.timer = setInterval(() => this.tabs.tell(true), TELL_MS)
    this.tabs.tell(isRecorded)
    this.update()
  }

  private update() {
    const { isRecorded } = this
    if (this.forRoom) this.forRoom.enabled = this.wanted === 'open' && !isRecorded
    muteVoices(isRecorded)
  }
}

const isLive = (track: MediaStreamTrack) => track.readyState === 'live'

const openTrack = async () => (await navigator.mediaDevices.getUserMedia({ audio: SOUND })).getAudioTracks()[0]!

export const browserMicrophone = new BrowserMicrophone()
