import type { Context } from 'hono'
import sharp from 'sharp'
import { sizeIn } from '../../src/models/pictureAddress'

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
