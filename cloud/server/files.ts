import { createReadStream, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import type { ReadableStream } from 'node:stream/web'
import type { Context, Hono } from 'hono'
import { isGiant, shrinkPhoto } from '../pictures/shrinkPhoto'
import { isHere } from './addresses'
import { contentType } from './contentType'
import { readRange } from './sendBytes'
import { UploadParts, writeWhole } from './UploadParts'

/** The address of an upload is `/files/media/app/` and its key. */
export const FILES_PATH = '/files/'
export const BUCKET = 'media'
export const PREFIX = 'app'

/** No part of a key begins with a dot: so none leads out of the folder. */
const KEY = /^(?:[\w-][\w.-]{0,199}\/){0,9}[\w-][\w.-]{0,199}$/

const STORE = `cloud:${FILES_PATH}${BUCKET}/${PREFIX}/`

/** Whether somebody has uploaded what has this address. Else it may be a picture of the app itself. */
export const isUploaded = (address: string) =>
  isHere(address) && address.startsWith(STORE) && KEY.test(address.slice(STORE.length))

/** Pictures, sounds and videos are named by the MD5 of their content. Logs lie under the id of their owner. */
const NAMES = /^(?:image|sound|video)\/(?<digest>[0-9a-f]{32})(?:\.\w+)?$|^logs\/(?<owner>\d+)\/[\w-]+(?:\.\w+)?$/

/** Where a file lies by its address; null for an address that no file can have. */
export function pathOfFile(folder: string, address: string): string | null {
  const key = address.slice(address.indexOf(FILES_PATH) + FILES_PATH.length)
  return KEY.test(key) ? join(folder, key) : null
}

const HEADERS = {
  'Cache-Control': 'public, max-age=31536000, immutable',
  // An uploaded page must not run as one of ours.
  'X-Content-Type-Options': 'nosniff',
  'Content-Security-Policy': 'sandbox',
}

interface Hooks {
  /** Who signed a request; null: they may not upload. */
  signerOf(c: Context): number | null
  /** Called for each file once it is complete. */
  onStored(person: number, address: string, path: string): void
}

async function isRefused(path: string) {
  const isSo = await isGiant(path)
  if (isSo) rmSync(path)
  return isSo
}

/** Keeps what people upload in `folder`, and shows it to everybody. */
export function serveFiles(site: Hono, folder: string, { signerOf, onStored }: Hooks) {
  const parts = new UploadParts(join(folder, '.parts'))
  const place = `${FILES_PATH}${BUCKET}/${PREFIX}/`

  /** Who uploads what where; null where they may not. `parts` is the digest by which the parts of a file are known. */
  function admit(c: Context, parts?: string) {
    const person = signerOf(c)
    const path = pathOfFile(folder, c.req.path)
    const name = NAMES.exec(c.req.path.slice(place.length))?.groups
    if (person === null || !path || !name) return null
    const { owner = String(person), digest = parts } = name
    return owner === String(person) && (!parts || parts === digest) ? { person, path, digest } : null
  }

  // A large file comes in parts: `?parts=MD5&part=3`, the MD5 being that of the whole.
  site.put(`${place}*`, async (c) => {
    const digest = c.req.query('parts')
    const file = admit(c, digest)
    const part = digest ? parts.pathOf(digest, Number(c.req.query('part'))) : undefined
    if (!file || part === null) return c.text('AccessDenied', 403)
    const content = Readable.fromWeb((c.req.raw.body ?? new Blob().stream()) as ReadableStream)
    try {
      const isRight = await writeWhole(part ?? file.path, content, part ? undefined : file.digest)
      if (!isRight) return c.text('BadDigest', 400)
    } catch {
      return c.text('IncompleteBody', 400)
    }
    if (!part && (await isRefused(file.path))) return c.text('PictureTooLarge', 413)
    if (!part) onStored(file.person, c.req.path, file.path)
    return c.body(null)
  })

  // `?parts=MD5&of=20` puts them together, or tells which are missing.
  site.post(`${place}*`, async (c) => {
    const [digest, count] = [c.req.query('parts') ?? '', Number(c.req.query('of'))]
    const file = admit(c, digest)
    if (!file || !parts.pathOf(digest, count)) return c.text('AccessDenied', 403)
    const missing = await parts.join(file.path, digest, count)
    if (missing.length === 0 && (await isRefused(file.path))) return c.text('PictureTooLarge', 413)
    if (missing.length === 0) onStored(file.person, c.req.path, file.path)
    return c.json({ missing })
  })

  site.get(`${FILES_PATH}*`, async (c) => {
    const path = pathOfFile(folder, c.req.path)
    const file = path ? statSync(path, { throwIfNoEntry: false }) : undefined
    if (!path || !file?.isFile()) return c.text('NoSuchKey', 404)
    const smaller = await shrinkPhoto(path, c.req.url)
    if (smaller === 'unreadable') return c.text('UnreadablePicture', 415)
    if (smaller) return c.body(smaller, 200, { ...HEADERS, 'Content-Type': 'image/webp' })
    const range = readRange(c.req.header('Range'), file.size)
    if (range === 'outside') return c.body(null, 416, { 'Content-Range': `bytes */${file.size}` })
    const { start, end } = range ?? { start: 0, end: file.size - 1 }
    const isEmpty = c.req.raw.method === 'HEAD' || file.size === 0
    const content = isEmpty ? new Blob().stream() : Readable.toWeb(createReadStream(path, { start, end }))
    return c.body(content as globalThis.ReadableStream, range ? 206 : 200, {
      'Content-Type': contentType(path),
      'Content-Length': String(end - start + 1),
      ...(range && { 'Content-Range': `bytes ${start}-${end}/${file.size}` }),
      'Accept-Ranges': 'bytes',
      ...HEADERS,
    })
  })
}
