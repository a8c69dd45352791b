import type { Context } from 'hono'
import sharp from 'sharp'

/** What a drawn picture's address ends in. */
export const ENDING = /\.(svg|webp)$/

/**
 * Sends a drawn picture. What comes in numbers comes in pixels: for each SVG picture a browser sets up a whole document,
 * on the thread that answers taps. As from any object store, one can ask for a smaller one.
 */
export async function sendPicture(c: Context, svg: string, caching: string) {
  const headers = (type: string) => ({ 'Content-Type': type, 'Cache-Control': caching })
  if (c.req.path.endsWith('.svg')) return c.body(svg, 200, headers('image/svg+xml'))
  const [, width, height] = /thumbnail\/(\d*)x(\d*)/.exec(c.req.url) ?? []
  const picture = sharp(Buffer.from(svg))
  if (width || height) {
    const [wide, high] = [width, height].map((size) => Number(size) || undefined)
    picture.resize(wide, high, { fit: 'outside', withoutEnlargement: true })
  }
  return c.body(new Uint8Array(await picture.webp().toBuffer()), 200, headers('image/webp'))
}
