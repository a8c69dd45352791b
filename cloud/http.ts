import { createHash } from 'node:crypto'
import { type Context, Hono } from 'hono'
import { contextStorage } from 'hono/context-storage'
import { HTTPException } from 'hono/http-exception'
import settings from '../settings.json'
import { readJson, writeJson } from '../src/models/json'
import { withoutHost } from './addresses'
import type { Person } from './people'
import { say } from './texts'
import type { World } from './World'

export type Json = Record<string, any>
export interface Setting {
  Variables: { me: Person; body: Json }
}
export type Api = Hono<Setting>

/** A subject's corner of the cloud: what a fresh world holds of it, and what it answers. */
export interface Subject {
  seed?(world: World): void
  serve?(api: Api, world: World): void
}

const written = (json: unknown, status = 200) =>
  new Response(writeJson(json), { status, headers: { 'Content-Type': 'application/json; charset=utf-8' } })

/** A success. Its data is always an object: an absent one could not be read. */
export const answer = (data: unknown = {}) => written({ status: 0, msg: '', data })

/** A refusal that the person reads, in their language. */
export const refuse = (msg: string, status = 1, more: Json = {}) =>
  written({ status, msg: say(msg), data: {}, ...more })

/** Whether something was written, and no more than there is room for. */
export const isText = (value: unknown, most: number) =>
  typeof value === 'string' && value !== '' && value.length <= most

/** Refuses requests that this app did not sign. When they were signed does not count: clocks of phones are wrong. */
function checkSign(c: Context) {
  const header = (name: string) => c.req.header(name) ?? ''
  const signed = `App-Version${header('App-version')}AppKey${settings.appKey}Nonce${header('Nonce')}Timestamp${header('Timestamp')}`
  const sign = createHash('md5')
    .update(signed + settings.appSecret)
    .digest('hex')
    .toUpperCase()
  if (sign !== header('Sign')) {
    throw new HTTPException(403, { res: written({ code: 403, message: '签名错误' }, 403) })
  }
}

/** The person whose token came along, or the end of the request with a 401. */
export function signedIn(world: World) {
  return async (c: Context<Setting>, next: () => Promise<void>) => {
    const token = c.req.header('Access-Token')
    const login = token ? world.logins[token] : undefined
    const me = login && world.people[login.userId]
    if (!me) return refuse('登录已过期', 401)
    c.set('me', me)
    await next()
  }
}

export function createApi(): Api {
  const api: Api = new Hono<Setting>()
  api.use(contextStorage())
  api.use('*', async (c, next) => {
    checkSign(c)
    c.set('body', (await readBody(c)) as Json)
    await next()
    return undefined
  })
  return api
}

async function readBody(c: Context) {
  const text = withoutHost(await c.req.text(), c.req.url)
  if (!text) return {}
  try {
    return readJson(text)
  } catch {
    throw new HTTPException(400, { res: written({ code: 400, message: '请求格式错误' }, 400) })
  }
}
