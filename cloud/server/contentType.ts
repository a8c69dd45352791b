import { closeSync, openSync, readSync } from 'node:fs'

// The name of a file doesn't tell: a recording is called ".aac" whatever the browser made of it.
const BEGINNINGS: [RegExp, string][] = [
  [/^\xff\xd8\xff/, 'image/jpeg'],
  [/^\x89PNG/, 'image/png'],
  [/^GIF8/, 'image/gif'],
  [/^RIFF....WEBP/s, 'image/webp'],
  [/^RIFF....WAVE/s, 'audio/wav'],
  [/^....ftyp(avif|avis)/s, 'image/avif'],
  [/^....ftyp(hei|mif1)/s, 'image/heic'],
  [/^....ftypM4A/s, 'audio/mp4'],
  [/^....ftyp/s, 'video/mp4'],
  [/^.E\xdf\xa3/s, 'video/webm'],
  [/^OggS/, 'audio/ogg'],
  [/^ID3|^\xff[\xfa\xfb\xf2\xf3]/, 'audio/mpeg'],
  [/^\xff[\xf0\xf1\xf8\xf9]/, 'audio/aac'],
]

/** The kind of a file, told from how it begins. */
export function contentType(path: string): string {
  const beginning = Buffer.alloc(16)
  const file = openSync(path, 'r')
  readSync(file, beginning)
  closeSync(file)
  const text = beginning.toString('latin1')
  return BEGINNINGS.find(([pattern]) => pattern.test(text))?.[1] ?? 'application/octet-stream'
}
