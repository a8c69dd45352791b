import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import type { Context } from 'hono'
import { UploadModel } from '../../src/models/upload'
import type { World } from '../World'
import { BUCKET, FILES_PATH, PREFIX } from './files'
import { answer, type CloudModule } from './http'

// Gives signed-in people credentials with which they can upload files for an hour.

declare module '../World' {
  interface Facts {
    /** The store's credentials follow from it, so none of them has to be remembered. */
    storageSecret: string
  }
}

const VALID_MS = 60 * 60_000

const sign = (secret: string, text: string) => createHmac('sha256', secret).update(text).digest('hex')

function issueCredentials(world: World, person: number): UploadModel {
  const [startTimestamp, expireTimestamp] = [Date.now(), Date.now() + VALID_MS]
  const [secretId, token] = [`${person}-${randomBytes(9).toString('hex')}`, String(expireTimestamp)]
  return UploadModel.whole({
    secretId,
    secretKey: sign(world.facts.get('storageSecret'), `${secretId} ${token}`),
    token,
    cdnHost: `cloud:${FILES_PATH}${BUCKET}/`,
    endpoint: `cloud:${FILES_PATH.slice(0, -1)}`,
    region: 'local',
    bucket: BUCKET,
    pathPrefix: PREFIX,
    startTimestamp,
    expireTimestamp,
  })
}

/** Who signed a request to the store; null where its signature is wrong or has expired. */
export function signerOf(world: World, c: Context): number | null {
  const [secretId, signature = ''] = (c.req.header('Authorization') ?? '').split(' ')
  const token = c.req.header('Storage-Token') ?? ''
  const secretKey = sign(world.facts.get('storageSecret'), `${secretId} ${token}`)
  const expected = sign(secretKey, `${c.req.method} ${c.req.path}${new URL(c.req.url).search}`)
  const isSigned =
    Number(token) > Date.now() &&
    signature.length === expected.length &&
    timingSafeEqual(Buffer.from(signature), Buffer.from(expected))
  return isSigned ? Number.parseInt(secretId!, 10) : null
}

export const storage: CloudModule = {
  seed: ({ facts }) => facts.put('storageSecret', randomBytes(32).toString('hex')),

  serve(api, world) {
    api.get('/v1/user/upload/token', {}, (me) => answer(issueCredentials(world, me.id)))
  },
}
