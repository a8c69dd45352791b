import type { Context } from 'hono'
import sharp from 'sharp'
import { sizeIn } from '../../src/models/pictureAddress'
import { contentType } from '../server/contentType'

/** What a drawn picture's address ends in. */
export const ENDING = /\.(svg|webp)$/

/** How large pictures are along their longer side, in pixels: where nobody says, enough for any icon on a dense screen. */
const [LEAST, MOST] = [360, 1200]

/**
 * Sends a drawn picture. What comes in numbers comes in pixels: for each SVG picture a browser sets up a whole document,
 * on the thread that answers taps. It is drawn in the size that is asked for, as from any object store: never from
 * pixels, which would blur a small drawing in a large place.
 */
export async function sendPicture(c: Context, svg: string, caching: string) {
  const headers = (type: string) => ({ 'Content-Type': type, 'Cache-Control': caching })
  if (c.req.path.endsWith('.svg')) return c.body(svg, 200, headers('image/svg+xml'))
  const asked = sizeIn(c.req.url)
  const drawing = sharp(Buffer.from(svg))
  const { width, height } = await drawing.metadata()
  const longer = Math.max(width, height)
  const scale = Math.max(asked.width / width, asked.height / height) || Math.max(1, LEAST / longer)
  const picture = drawing.resize(Math.ceil(width * Math.min(scale, MOST / longer)))
  return c.body(new Uint8Array(await picture.webp().toBuffer()), 200, headers('image/webp'))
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
