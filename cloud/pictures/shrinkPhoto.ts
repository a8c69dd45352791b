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
export async function isGiant(path: string): Promise<boolean> {
  if (!isPicture(path)) return false
  const { width, height } = await sharp(path, { limitInputPixels: false })
    .metadata()
    .catch(() => ({ width: 0, height: 0 }))
  return width * height > MOST_PIXELS
}

const isPicture = (path: string) => contentType(path).startsWith('image/')
