import type { Hono } from 'hono'
import { Brush } from './pictures/paint'
import { sendBytes } from './ranges'

const RATE = 16_000
const NOTE_SECONDS = 2
const PENTATONIC = [0, 2, 4, 7, 9, 12, 14, 16, 19]

/** How long the clip of a name is. */
export const voiceSeconds = (name: string) => new Brush(name).between(10, 18)

/** A tongue of a thumb piano: a low tone that lasts, and two high ones that say when it was struck. */
function strike(sound: Float32Array, start: number, pitch: number, loudness: number) {
  const end = Math.min(sound.length, start + NOTE_SECONDS * RATE)
  for (let at = start; at < end; at++) {
    const time = (at - start) / RATE
    const turn = 2 * Math.PI * pitch * time
    const tone = Math.sin(turn) + 0.3 * Math.sin(2 * turn) * Math.exp(-6 * time)
    const tick = 0.2 * Math.sin(5.4 * turn) * Math.exp(-40 * time)
    sound[at]! += (tone + tick) * loudness * Math.exp(-3 * time) * Math.min(1, time * 300, (end - at) / 800)
  }
}

/** A small tune instead of a voice. Every name has its own. */
function compose(name: string): Float32Array {
  const brush = new Brush(name)
  const sound = new Float32Array(voiceSeconds(name) * RATE)
  const key = 196 * 2 ** (brush.between(0, 11) / 12)
  const beat = brush.between(20, 30) * 0.01 * RATE
  let step = brush.between(2, 6)
  for (let count = 0; count * beat < sound.length - RATE; count++) {
    const start = Math.round(count * beat)
    if (count % 8 === 0) strike(sound, start, key / 2, 0.22)
    if (count % 2 && brush.chance(0.45)) continue
    step = Math.min(PENTATONIC.length - 1, Math.max(0, step + brush.between(-2, 2)))
    strike(sound, start, key * 2 ** (PENTATONIC[step]! / 12), 0.2)
  }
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

/** What people sound like who never recorded anything. */
export function serveVoices(site: Hono) {
  site.get('/voices/:name', (c) => sendBytes(c, toWav(compose(c.req.param('name').replace(/\.wav$/, ''))), 'audio/wav'))
}
