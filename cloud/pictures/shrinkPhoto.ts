import { open } from 'node:fs/promises'
import sharp from 'sharp'
import { sizeIn } from '../../src/models/pictureAddress'
import { contentType } from '../server/contentType'

/**
 * An uploaded picture as small as an address asks for; null if it asks for the whole file. A small form is never that,
 * even where none can be made: what somebody has put into it would be drawn in each list.
 */
export async function shrinkPhoto(
  path: string,
  address: string,
): Promise<Uint8Array<ArrayBuffer> | 'unreadable' | null> {
  const { width, height } = sizeIn(address)
  if (!(width || height)) return null
  if (!isPicture(path)) return 'unreadable' // browsers draw some kinds whatever they are called
  const shrink = (animated: boolean) =>
    sharp(path, { limitInputPixels: MOST_PIXELS, animated })
      .autoOrient()
      .resize({ width: width || undefined, height: height || undefined, fit: 'outside', withoutEnlargement: true })
      .webp({ effort: animated ? 0 : 4 })
      .toBuffer()
  try {
    // Of a film with too many pixels the first frame is left.
    return new Uint8Array(await shrink(true).catch(() => shrink(false)))
  } catch {
    return 'unreadable'
  }
}

/** A larger one takes gigabytes from everybody who sees it, however small its file is. */
const MOST_PIXELS = 50_000_000

/** Whether a file is a picture that nobody may upload. */
export const isGiant = async (path: string) =>
  Math.max(isPicture(path) ? await framePixels(path) : 0, await canvasPixels(path)) > MOST_PIXELS

const framePixels = (path: string) =>
  sharp(path, { limitInputPixels: false })
    .metadata()
    .then(({ width, height }) => width * height)
    .catch(() => 0)

/** What sharp does not tell: the canvas of a GIF may be far larger than its frames, and a BMP it can't read at all. */
async function canvasPixels(path: string): Promise<number> {
  const start = Buffer.alloc(26)
  const file = await open(path)
  await file.read(start).finally(() => file.close())
  const text = start.toString('latin1')
  if (text.startsWith('GIF8')) return start.readUInt16LE(6) * start.readUInt16LE(8)
  return /^BM.{13}\0{3}/s.test(text) ? Math.abs(start.readInt32LE(18) * start.readInt32LE(22)) : 0
}

const isPicture = (path: string) => contentType(path).startsWith('image/')
