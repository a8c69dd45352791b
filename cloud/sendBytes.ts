import type { Context } from 'hono'

/** Sends a file, or the part of it that a player asks for when someone jumps ahead. */
export function sendBytes(c: Context, bytes: Uint8Array<ArrayBuffer>, type: string) {
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes', 'Cache-Control': 'public, max-age=86400' }
  const asked = /^bytes=(\d*)-(\d*)$/.exec(c.req.header('Range') ?? '')
  if (!asked || asked[0] === 'bytes=-') return c.body(bytes, 200, headers)
  const size = bytes.length
  const [first, last] = [asked[1], asked[2]]
  // "-500" asks for the last 500 bytes.
  const from = first ? Number(first) : Math.max(0, size - Number(last))
  const to = first && last ? Math.min(Number(last), size - 1) : size - 1
  if (from > to) return c.body(null, 416, { 'Content-Range': `bytes */${size}` })
  return c.body(bytes.slice(from, to + 1), 206, { ...headers, 'Content-Range': `bytes ${from}-${to}/${size}` })
}
