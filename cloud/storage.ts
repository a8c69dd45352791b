import { createHmac, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto'
import { createReadStream, createWriteStream, mkdirSync, renameSync, rmSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { ReadableStream } from 'node:stream/web'
import type { Context, Hono } from 'hono'
import { CosBusinessModel } from '../src/models/businessConfig'
import { writeJson } from '../src/models/json'
import { UploadModel } from '../src/models/upload'
import { withHost } from './addresses'
import { contentType } from './contentType'
import { answer, type Subject, signedIn } from './http'
import type { World } from './World'

declare module './World' {
  interface World {
    /** The store's credentials follow from it, so none of them has to be remembered. */
    storageSecret: string
  }
}

const PLACE = '/files/'
const BUCKET = 'media'
const PREFIX = 'app'
const VALID_MS = 60 * 60_000
/** No part begins with a dot, so no key leads out of the store. */
const KEY = /^(?:[\w-][\w.-]*\/)*[\w-][\w.-]*$/

const sign = (secret: string, text: string) => createHmac('sha256', secret).update(text).digest('hex')

function issueCredentials(world: World): UploadModel {
  const [startTimestamp, expireTimestamp] = [Date.now(), Date.now() + VALID_MS]
  const [secretId, token] = [randomBytes(9).toString('hex'), String(expireTimestamp)]
  return UploadModel.of({
    secretId,
    secretKey: sign(world.storageSecret, `${secretId} ${token}`),
    token,
    cdnHost: `cloud:${PLACE}${BUCKET}/`,
    endpoint: `cloud:${PLACE.slice(0, -1)}`,
    region: 'local',
    bucket: BUCKET,
    pathPrefix: PREFIX,
    startTimestamp,
    expireTimestamp,
  })
}

/** Whether the request was signed with credentials that still hold. */
function isSigned(world: World, c: Context): boolean {
  const [secretId, signature = ''] = (c.req.header('Authorization') ?? '').split(' ')
  const token = c.req.header('Storage-Token') ?? ''
  const secretKey = sign(world.storageSecret, `${secretId} ${token}`)
  const expected = sign(secretKey, `${c.req.method} ${c.req.path}`)
  return (
    Number(token) > Date.now() &&
    signature.length === expected.length &&
    timingSafeEqual(Buffer.from(signature), Buffer.from(expected))
  )
}

export const storage: Subject = {
  seed(world) {
    world.storageSecret = randomBytes(32).toString('hex')
  },
  serve(api, world) {
    api.get('/v1/user/upload/token', signedIn(world), () => answer(issueCredentials(world)))
  },
}

const businessConfig = CosBusinessModel.of({
  intimacyRuleImg: 'cloud:/assets/images/relationship/intimacy_rule.svg',
})

/** Keeps what people upload in `folder`, and shows it to everybody. */
export function serveFiles(site: Hono, world: World, folder: string) {
  const keyOf = (c: Context) => {
    const key = c.req.path.slice(PLACE.length)
    return KEY.test(key) ? key : null
  }

  site.put(`${PLACE}*`, async (c) => {
    const key = keyOf(c)
    if (!key?.startsWith(`${BUCKET}/${PREFIX}/`) || !isSigned(world, c)) return c.text('AccessDenied', 403)
    const path = join(folder, key)
    // What arrives only in part never shows.
    const arriving = `${path}.${randomUUID()}`
    mkdirSync(dirname(path), { recursive: true })
    try {
      await pipeline(
        Readable.fromWeb((c.req.raw.body ?? new Blob().stream()) as ReadableStream),
        createWriteStream(arriving),
      )
      renameSync(arriving, path)
    } catch {
      rmSync(arriving, { force: true })
      return c.text('IncompleteBody', 400)
    }
    return c.body(null)
  })

  site.get('/settings/config.json', (c) => {
    const text = withHost(writeJson(businessConfig), c.req.url)
    return c.body(text, 200, { 'Content-Type': 'application/json' })
  })

  site.get(`${PLACE}*`, (c) => {
    const key = keyOf(c)
    const path = join(folder, key ?? '')
    const file = statSync(path, { throwIfNoEntry: false })
    if (!key || !file?.isFile()) return c.text('NoSuchKey', 404)
    const headers = {
      'Content-Type': contentType(path),
      'Accept-Ranges': 'bytes',
      'Cache-Control': 'public, max-age=31536000, immutable',
      // Whatever was uploaded, it is no page of this address.
      'X-Content-Type-Options': 'nosniff',
      'Content-Security-Policy': 'sandbox',
    }
    const range = readRange(c.req.header('Range'), file.size)
    if (range === 'outside') return c.body(null, 416, { 'Content-Range': `bytes */${file.size}` })
    const { start, end } = range ?? { start: 0, end: file.size - 1 }
    const isEmpty = c.req.raw.method === 'HEAD' || file.size === 0
    const body = isEmpty ? null : (Readable.toWeb(createReadStream(path, { start, end })) as unknown as BodyInit)
    return new Response(body, {
      status: range ? 206 : 200,
      headers: {
        ...headers,
        'Content-Length': String(end - start + 1),
        ...(range && { 'Content-Range': `bytes ${start}-${end}/${file.size}` }),
      },
    })
  })
}

/** "bytes=0-99", "bytes=100-", "bytes=-100"; null asks for everything. */
function readRange(header: string | undefined, size: number): { start: number; end: number } | 'outside' | null {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return null
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start > end ? 'outside' : { start, end }
}
