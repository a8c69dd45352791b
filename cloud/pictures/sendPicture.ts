import type { Context } from 'hono'
import sharp from 'sharp'
import { contentType } from '../server/contentType'

/** What a drawn picture's address ends in. */
export const ENDING = /\.(svg|webp)$/

/** The size that an address asks for, as `…?imageMogr2/thumbnail/160x160`; 0 where it leaves it open. */
function sizeIn(address: string) {
  const [, width, height] = /thumbnail\/(\d*)x(\d*)/.exec(address) ?? []
  return { wide: Number(width ?? 0), high: Number(height ?? 0) }
}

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
  const { wide, high } = sizeIn(c.req.url)
  const drawing = sharp(Buffer.from(svg))
  const { width, height } = await drawing.metadata()
  const longer = Math.max(width, height)
  const scale = Math.max(wide / width, high / height) || Math.max(1, LEAST / longer)
  const picture = drawing.resize(Math.ceil(width * Math.min(scale, MOST / longer)))
  return c.body(new Uint8Array(await picture.webp().toBuffer()), 200, headers('image/webp'))
}

/** Larger ones would take the memory of everybody else. */
const MOST_PIXELS = 50_000_000

/** An uploaded photo as small as an address asks for. Null: it comes as it is, and so does whatever may move. */
export async function shrinkPhoto(path: string, address: string) {
  const { wide, high } = sizeIn(address)
  if (!(wide || high) || !/jpeg|png/.test(contentType(path))) return null
  const size = { width: wide || undefined, height: high || undefined }
  try {
    const photo = sharp(path, { limitInputPixels: MOST_PIXELS }).autoOrient()
    return new Uint8Array(
      await photo
        .resize({ ...size, fit: 'outside', withoutEnlargement: true })
        .webp()
        .toBuffer(),
    )
  } catch {
    return null // a browser may still make something of it
  }
}
