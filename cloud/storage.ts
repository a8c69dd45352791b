import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import type { Context } from 'hono'
import { UploadModel } from '../src/models/upload'
import { BUCKET, PLACE, PREFIX } from './files'
import { answer, type Subject } from './http'
import type { World } from './World'

declare module './World' {
  interface Facts {
    /** The store's credentials follow from it, so none of them has to be remembered. */
    storageSecret: string
  }
}

const VALID_MS = 60 * 60_000

const sign = (secret: string, text: string) => createHmac('sha256', secret).update(text).digest('hex')

function issueCredentials(world: World): UploadModel {
  const [startTimestamp, expireTimestamp] = [Date.now(), Date.now() + VALID_MS]
  const [secretId, token] = [randomBytes(9).toString('hex'), String(expireTimestamp)]
  return UploadModel.of({
    secretId,
    secretKey: sign(world.facts.get('storageSecret'), `${secretId} ${token}`),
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

/** Whether a request to the store was signed with credentials that still hold. */
export function isSigned(world: World, c: Context): boolean {
  const [secretId, signature = ''] = (c.req.header('Authorization') ?? '').split(' ')
  const token = c.req.header('Storage-Token') ?? ''
  const secretKey = sign(world.facts.get('storageSecret'), `${secretId} ${token}`)
  const expected = sign(secretKey, `${c.req.method} ${c.req.path}${new URL(c.req.url).search}`)
  return (
    Number(token) > Date.now() &&
    signature.length === expected.length &&
    timingSafeEqual(Buffer.from(signature), Buffer.from(expected))
  )
}

/** Lets people who are signed in put files into the store for an hour. */
export const storage: Subject = {
  seed: ({ facts }) => facts.put('storageSecret', randomBytes(32).toString('hex')),

  serve(api, world) {
    api.get('/v1/user/upload/token', {}, () => answer(issueCredentials(world)))
  },
}
