/** A voice on its way into a file. */
export interface Recording {
  /** How many bytes there are so far. */
  readonly size: number
  /** Lets go of the microphone and gives what was heard. */
  stop(): Promise<Blob>
}

export interface Microphone {
  /** Set while the person keeps quiet in a voice room: nothing else may record them then. */
  isMuted: boolean
  record(): Promise<Recording>
}

// What every phone plays. A browser that writes neither takes its own.
const FORMATS = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4']
const BITS_PER_SECOND = 64_000
const PIECE_MS = 200

export const browserMicrophone: Microphone = {
  isMuted: false,

  async record() {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    const mimeType = FORMATS.find((format) => MediaRecorder.isTypeSupported(format))
    const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: BITS_PER_SECOND })
    const pieces: Blob[] = []
    const ended = new Promise((settle) => recorder.addEventListener('stop', settle))
    recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
    recorder.start(PIECE_MS)
    return {
      get size() {
        return pieces.reduce((sum, piece) => sum + piece.size, 0)
      },
      async stop() {
        // An unplugged microphone has ended it already.
        if (recorder.state !== 'inactive') recorder.stop()
        await ended
        for (const track of stream.getTracks()) track.stop()
        return new Blob(pieces, { type: recorder.mimeType })
      },
    }
  },
}
