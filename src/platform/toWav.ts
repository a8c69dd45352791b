/**
 * Decodes a recording at 16,000 samples a second and writes its first channel behind a 44-byte
 * header, two bytes a sample.
 */
const RATE = 16_000
const HEAD_BYTES = 44

/** Turns a recording into a WAV file: five times larger than AAC, but every phone plays it. */
export async function toWav(voice: Blob): Promise<Blob> {
  // Decoding resamples to the context's rate, so the samples fit the rate in the header. The
  // length of one frame does not cut the recording, as nothing is rendered here.
  const decoded = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(await voice.arrayBuffer())
  return new Blob([wavOf(decoded.getChannelData(0), RATE)], { type: 'audio/wav' })
}

/** One channel, 16 bits. */
function wavOf(samples: Float32Array, rate: number): ArrayBuffer {
  const file = new DataView(new ArrayBuffer(HEAD_BYTES + samples.length * 2))
  const writeText = (at: number, text: string) =>
    [...text].forEach((letter, i) => void file.setUint8(at + i, letter.charCodeAt(0)))
  writeText(0, 'RIFF')
  file.setUint32(4, file.byteLength - 8, true)
  writeText(8, 'WAVEfmt ')
  file.setUint32(16, 16, true)
  file.setUint16(20, 1, true) // uncompressed
  file.setUint16(22, 1, true)
  file.setUint32(24, rate, true)
  file.setUint32(28, rate * 2, true)
  file.setUint16(32, 2, true)
  file.setUint16(34, 16, true)
  writeText(36, 'data')
  file.setUint32(40, samples.length * 2, true)
  samples.forEach((sample, i) => {
    // `setInt16` wraps what does not fit: without the limits a sample of 1.5 would become 49150
    // and be stored as -16386, a loud crack.
    file.setInt16(HEAD_BYTES + i * 2, Math.max(-1, Math.min(1, sample)) * 0x7fff, true)
  })
  return file.buffer as ArrayBuffer
}
