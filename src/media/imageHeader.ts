/*
 * Recognises a picture by its signature and reads its size from fixed places in the header. Only
 * JPEG needs a search, from segment to segment. Input that is too short or of another kind gives
 * an empty extension or a null size instead of an exception.
 */
import type { Size } from '../platform/drawJpeg'

// What the first bytes of a picture tell without decoding it: its format and its size.

const startsWith = (bytes: Uint8Array, ...signature: number[]) => signature.every((byte, at) => bytes[at] === byte)
/**
 * `subarray` stops at the end of the bytes, so short input gives a shorter text that matches
 * nothing.
 */
const textAt = (bytes: Uint8Array, from: number, to: number) => String.fromCharCode(...bytes.subarray(from, to))

const isJpeg = (bytes: Uint8Array) => startsWith(bytes, 0xff, 0xd8, 0xff)
const isPng = (bytes: Uint8Array) => startsWith(bytes, 0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a)
const isWebp = (bytes: Uint8Array) => textAt(bytes, 0, 4) === 'RIFF' && textAt(bytes, 8, 12) === 'WEBP'

/** The file extension for a picture, by its first bytes; empty if it is none of these kinds. */
export function imageExtensionFromBytes(bytes: Uint8Array): '.jpg' | '.gif' | '.png' | '.webp' | '' {
  if (isJpeg(bytes)) return '.jpg'
  if (/^GIF8[79]a$/.test(textAt(bytes, 0, 6))) return '.gif'
  if (isPng(bytes)) return '.png'
  return isWebp(bytes) ? '.webp' : ''
}

/**
 * A GIF has an extension above but no size here: it gives null, like unknown bytes.
 */
export function imageSizeFromBytes(bytes: Uint8Array): Size | null {
  const read = isJpeg(bytes) ? jpegSizeFromBytes : isPng(bytes) ? pngSizeFromBytes : isWebp(bytes) && webpSizeFromBytes
  if (!read) console.debug('不支持的图片格式')
  return read ? read(bytes) : null
}

/**
 * The bytes may be a window into a larger buffer; without the offset the view would read from that
 * buffer's start.
 */
const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)

function jpegSizeFromBytes(bytes: Uint8Array): Size | null {
  const view = viewOf(bytes)
  let at = 2
  // Stops one byte early, since a marker takes two.
  while (at < bytes.length - 1) {
    if (bytes[at] !== 0xff) {
      at++
      continue
    }
    const marker = bytes[at + 1]!
    const isFrame = marker >= 0xc0 && marker <= 0xc3
    // Behind the marker come the length, one byte of precision, the height at 5 and the width at
    // 7.
    if (isFrame && at + 9 < bytes.length) return { width: view.getUint16(at + 7), height: view.getUint16(at + 5) }
    // Without both length bytes the next read would throw.
    if (at + 3 >= bytes.length) return null
    // The length counts itself but not the marker, hence the 2: a segment of 5000 moves on by
    // 5002. Even a length of 0 moves forward, so the loop ends.
    at += 2 + view.getUint16(at + 2)
  }
  return null
}

function pngSizeFromBytes(bytes: Uint8Array): Size | null {
  if (bytes.length < 24) return null
  const view = viewOf(bytes)
  return { width: view.getUint32(16), height: view.getUint32(20) }
}

function webpSizeFromBytes(bytes: Uint8Array): Size | null {
  // The lossy height ends at byte 30; the lossless kind has to be as long, though it reads only up
  // to 25.
  if (bytes.length < 30) return null
  const view = viewOf(bytes)
  const chunk = textAt(bytes, 12, 16)
  // The low 14 bits are the size, the upper two a scale: 0x4280 gives 640.
  if (chunk === 'VP8 ') return { width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff }
  if (chunk !== 'VP8L') return null
  // Each is kept less one, in 14 bits.
  const sizes = view.getUint32(21, true)
  // 639 and 479 stand for 640 × 480. The mask also removes the sign bits that `>>` may bring in.
  return { width: (sizes & 0x3fff) + 1, height: ((sizes >> 14) & 0x3fff) + 1 }
}
