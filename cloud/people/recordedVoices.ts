import type { Hono } from 'hono'
import { Brush } from '../pictures/Brush'
import { sendBytes } from '../server/sendBytes'

/** Clips in place of the voices of people who never recorded anything. */
export function serveVoices(site: Hono) {
  site.get('/voices/:name', (c) => sendBytes(c, voiceOf(c.req.param('name').replace(/\.wav$/, '')), 'audio/wav'))
}

const RATE = 16_000
const NOTE_SECONDS = 2
const FADE = 800
const PENTATONIC = [0, 2, 4, 7, 9, 12, 14, 16, 19]

/** The length of the clip that belongs to a name. */
export const voiceSeconds = (name: string) => new Brush(name).between(10, 18)

/** A note of a thumb piano: a low tone that fades slowly, and two high ones at its start. */
function strike(pitch: number): Float32Array {
  const end = NOTE_SECONDS * RATE
  return Float32Array.from({ length: end }, (_, at) => {
    const time = at / RATE
    const turn = 2 * Math.PI * pitch * time
    const tone = Math.sin(turn) + 0.3 * Math.sin(2 * turn) * Math.exp(-6 * time)
    const tick = 0.2 * Math.sin(5.4 * turn) * Math.exp(-40 * time)
    return (tone + tick) * Math.exp(-3 * time) * Math.min(1, time * 300, (end - at) / 800)
  })
}

/** A small tune instead of a voice. Every name has its own. */
function compose(name: string): Float32Array {
  const brush = new Brush(name)
  const sound = new Float32Array(voiceSeconds(name) * RATE)
  const key = 196 * 2 ** (brush.between(0, 11) / 12)
  const beat = brush.between(20, 30) * 0.01 * RATE
  let step = brush.between(2, 6)
  // Each note is computed once.
  const notes = new Map<number, Float32Array>()
  const play = (start: number, pitch: number, loudness: number) => {
    const tone = notes.get(pitch) ?? strike(pitch)
    notes.set(pitch, tone)
    const end = Math.min(tone.length, sound.length - start)
    for (let at = 0; at < end; at++) sound[start + at]! += tone[at]! * loudness
  }
  for (let count = 0; count * beat < sound.length - RATE; count++) {
    const start = Math.round(count * beat)
    if (count % 8 === 0) play(start, key / 2, 0.22)
    if (count % 2 && brush.chance(0.45)) continue
    step = Math.min(PENTATONIC.length - 1, Math.max(0, step + brush.between(-2, 2)))
    play(start, key * 2 ** (PENTATONIC[step]! / 12), 0.2)
  }
  // The end is faded out: the last notes would be cut off.
  for (let left = 1; left <= FADE; left++) sound[sound.length - left]! *= left / FADE
  return sound
}

/** A mono file of 16 bits. */
function toWav(sound: Float32Array) {
  const size = sound.length * 2
  const file = Buffer.alloc(44 + size)
  file.write('RIFF----WAVEfmt ----')
  file.writeUInt32LE(36 + size, 4)
  const format = [16, 0, 1, 1, RATE, 0, RATE * 2, 0, 2, 16]
  for (const [at, value] of format.entries()) file.writeUInt16LE(value, 16 + at * 2)
  file.write('data', 36)
  file.writeUInt32LE(size, 40)
  for (const [at, value] of sound.entries()) file.writeInt16LE(Math.max(-1, Math.min(1, value)) * 32_767, 44 + at * 2)
  return file
}

/** Half a megabyte each. A player asks for one several times, piece by piece. */
const MOST_KEPT = 40
const kept = new Map<string, Buffer<ArrayBuffer>>()

function voiceOf(name: string) {
  const voice = kept.get(name) ?? toWav(compose(name))
  kept.delete(name) // moves it to the end: the one not asked for longest is dropped first
  kept.set(name, voice)
  if (kept.size > MOST_KEPT) kept.delete(kept.keys().next().value!)
  return voice
}
