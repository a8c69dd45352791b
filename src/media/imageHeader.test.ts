/*
 * Feeds hand-made headers to the two readers, without real image files. `bytes` builds short ones
 * from text and numbers, and a longer JPEG is put together separately. Besides each known format,
 * the tables cover input that is cut short, empty or of a related kind.
 */
import { expect, test } from 'vitest'
import { imageExtensionFromBytes, imageSizeFromBytes } from './imageHeader'

/** Bytes from letters and numbers, filled up with zeros to `length`. */
function bytes(length: number, ...parts: (string | number)[]) {
  const values = parts.flatMap((part) => (typeof part === 'number' ? part : [...part].map((c) => c.charCodeAt(0))))
  // `length` also cuts: parts beyond it are dropped, and missing ones become zero.
  return Uint8Array.from({ length }, (_, at) => values[at] ?? 0)
}
const PNG = [0x89, 'PNG', 0x0d, 0x0a, 0x1a, 0x0a] as const
/**
 * A frame segment: marker, a length of 17, 8 bits, then the height 0x0bb8 = 3000 before the width
 * 0x0fa0 = 4000.
 */
const FRAME = [0xff, 0xc2, 0, 17, 8, 0x0b, 0xb8, 0x0f, 0xa0]

test.each([
  ['JPEG', bytes(3, 0xff, 0xd8, 0xff), '.jpg'],
  ['GIF', bytes(6, 'GIF89a'), '.gif'],
  ['a GIF cut short', bytes(5, 'GIF89'), ''],
  ['PNG', bytes(8, ...PNG), '.png'],
  ['WebP', bytes(12, 'RIFF', 1, 2, 3, 4, 'WEBP'), '.webp'],
  ['sound in the same wrapping', bytes(12, 'RIFF', 1, 2, 3, 4, 'WAVE'), ''],
  ['nothing', bytes(0), ''],
])('%s is known by its first bytes', (_, content, extension) => {
  expect(imageExtensionFromBytes(content)).toBe(extension)
})

// What a camera writes before the picture itself: 5000 bytes that may look like anything.
const afterCameraNotes = Uint8Array.from([
  ...[0xff, 0xd8, 0xff, 0xe1, 0x13, 0x88],
  ...Array(4998).fill(0xff),
  ...FRAME,
  ...Array(10).fill(0),
])

// The notes' length 0x1388 = 5000 counts its own two bytes, so 4998 follow. They are all 0xff, so
// a reader that searched them instead of jumping over them would be misled.
test.each([
  ['JPEG behind the camera’s notes', afterCameraNotes, { width: 4000, height: 3000 }],
  ['JPEG without a picture', bytes(40, 0xff, 0xd8, 0xff, 0xd9), null],
  ['PNG', bytes(24, ...PNG, 0, 0, 0, 13, 'IHDR', 0, 0, 2, 0x80, 0, 0, 1, 0xe0), { width: 640, height: 480 }],
  ['PNG cut short', bytes(23, ...PNG), null],
  [
    'lossy WebP',
    bytes(30, 'RIFF1234WEBPVP8 ', ...Array(10).fill(0), 0x80, 0x42, 0xe0, 0x81),
    { width: 640, height: 480 },
  ],
  ['lossless WebP', bytes(30, 'RIFF1234WEBPVP8L1234', 0x2f, 0x7f, 0xc2, 0x77, 0), { width: 640, height: 480 }],
  ['another kind of WebP', bytes(30, 'RIFF1234WEBPVP8X'), null],
  ['GIF', bytes(30, 'GIF89a'), null],
])('the size of %s', (_, content, size) => {
  expect(imageSizeFromBytes(content)).toEqual(size)
})
