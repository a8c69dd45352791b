import type { Context } from 'hono'

/** Sends a file, or the part of it that a player asks for when someone jumps ahead. */
export function sendBytes(c: Context, bytes: Uint8Array<ArrayBuffer>, type: string) {
  const size = bytes.length
  const range = readRange(c.req.header('Range'), size)
  if (range === 'outside') return c.body(null, 416, { 'Content-Range': `bytes */${size}` })
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes', 'Cache-Control': 'public, max-age=86400' }
  if (!range) return c.body(bytes, 200, headers)
  const place = `bytes ${range.start}-${range.end}/${size}`
  return c.body(bytes.slice(range.start, range.end + 1), 206, { ...headers, 'Content-Range': place })
}

/** "bytes=0-99", "bytes=100-", "bytes=-100"; null asks for everything. */
export function readRange(header: string | undefined, size: number): { start: number; end: number } | 'outside' | null {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return null
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start > end ? 'outside' : { start, end }
}
