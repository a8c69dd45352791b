import { createHash } from 'node:crypto'
import { type Context, Hono } from 'hono'
import settings from '../../settings.json' with { type: 'json' }
import { fits, isObject } from '../../src/models/fieldTypes'
import { readJson, writeJson } from '../../src/models/json'
import { type Fields, Model, type Values } from '../../src/models/Model'
import { KNOWS_REPEATS } from '../../src/models/repeats'
import { withoutPiledMarks } from '../../src/models/tidyText'
import { holderOf } from '../people/logins'
import type { Person } from '../people/people'
import type { DeedTable } from '../residents/later'
import { askedLanguage, type CloudText, tr, translateMarked } from '../texts'
import type { TableName, World } from '../World'
import { withHost, withoutHost } from './addresses'
import type { Command } from './commands'
import { onlyOnce } from './onlyOnce'
import { sayNothing } from './sayNothing'

/** What a part of the cloud adds to it. Each is listed in `modules.ts`. */
export interface CloudModule {
  /** The names of its tables. */
  tables?: readonly TableName[]
  /** Fills the tables of a fresh world. */
  seed?(world: World): void
  /** Gives records that an older version wrote what they lack, at each start. */
  complete?(world: World): void
  /** Adds its endpoints to the API. */
  serve?(api: Api, world: World): void
  /** Adds web pages, pictures and other addresses outside the API. */
  serveSite?(site: Hono, world: World): void
  commands?: Readonly<Record<string, Command>>
  /** What residents do by themselves, planned with `later(…)`. */
  deeds?: Partial<DeedTable>
}

type Json = Record<string, unknown>
type Reply = { data: unknown } | Refusal

/** Returned or thrown, it undoes the step: what was refused has changed nothing. */
class Refusal extends Error {
  constructor(
    readonly body: Json,
    readonly httpStatus = 200,
  ) {
    super(String(body.msg ?? 'refused'))
  }
}

/** A success. */
export const answer = (data: unknown = null): Reply => ({ data })

/** A refusal that the person reads, in their language. */
export const refuse = (msg: CloudText | '', status = 1, more: Json = {}) =>
  new Refusal({ status, msg: msg && tr(msg), ...more })

/** Nothing but spaces and invisible characters. */
export const isBlank = (value: string) => !/[^\s\p{Cc}\p{Default_Ignorable_Code_Point}]/u.test(value)

/**
 * Whether a text is neither blank nor longer than `most` characters. Where the app counts in display units, as in
 * nicknames, a Chinese character or an emoji takes two: the same number lets in less there.
 */
export const isText = (value: string, most: number) =>
  !isBlank(value) && value.length <= 2 * most && [...value].length <= most

/**
 * The same for names. They stand among other words: a change of the reading direction would turn those as well, and piled
 * accents would cover them.
 */
export const isName = (value: string, most: number) =>
  isText(value, most) && !/[\u202A-\u202E\u2066-\u2069]/.test(value) && withoutPiledMarks(value) === value

interface Endpoint<F> {
  method: 'get' | 'post' | 'put' | 'delete'
  path: string
  fields: F
  /** Asked again with the same signature, it gives its first answer, and nothing happens twice. */
  countsOnce: boolean
}

/** The app's API. Each request that changes something is one step of the world. */
export class Api {
  readonly site = new Hono()

  /** Without `knowsRepeats` it does a request as often as it comes. */
  constructor(
    private world: World,
    private knowsRepeats = true,
  ) {
    this.site.use(async (c, next) => {
      await next()
      if (knowsRepeats) c.header(KNOWS_REPEATS, '1')
    })
  }

  /**
   * `fields` are read from the address and the body: what is missing has its type's default, what is of another type is
   * refused. `me` is the person as they were when they asked.
   */
  get = this.method('get')
  post = this.method('post')
  put = this.method('put')
  delete = this.method('delete')
  /**
   * A question whose answer uses something up, such as a draw. Any other question may be asked as often as one likes, so
   * it can change nothing.
   */
  draw = this.method('get', { countsOnce: true })

  /** The same for endpoints that need no login. */
  readonly open = { get: this.openMethod('get'), post: this.openMethod('post') }

  private method(method: 'get' | 'post' | 'put' | 'delete', { countsOnce = method !== 'get' } = {}) {
    return <F extends Fields>(path: string, fields: F, handle: (me: Readonly<Person>, asked: Values<F>) => Reply) =>
      this.serve({ method, path, fields, countsOnce }, (read, c) => {
        const { world } = this
        const [sign, token] = [c.req.header('Sign')!, c.req.header('Access-Token') ?? '']
        const me = world.people.get(holderOf(world, token) ?? 0)
        const run = () => {
          if (!me) throw refuse('登录已过期', 401)
          return bodyOf(path, handle(me, read()))
        }
        if (!countsOnce || !this.knowsRepeats) return run()
        // Who deletes their account has no login any more when they ask for the answer again.
        if (!me) return onlyOnce(world, 0, digestOf(sign, token), run)
        const text = onlyOnce(world, me.id, sign, run)
        return holderOf(world, token) ? text : onlyOnce(world, 0, digestOf(sign, token), () => text)
      })
  }

  private openMethod(method: 'get' | 'post') {
    return <F extends Fields>(path: string, fields: F, handle: (asked: Values<F>) => Reply) =>
      this.serve({ method, path, fields, countsOnce: method !== 'get' }, (read, c) => {
        const asked = read()
        const run = () => bodyOf(path, handle(asked))
        if (method === 'get' || !this.knowsRepeats) return run()
        // Nobody is signed in, and an answer may hold a login: only who asks for just the same gets it again.
        return onlyOnce(this.world, 0, digestOf(c.req.header('Sign')!, writeJson(asked)), run)
      })
  }

  private serve<F extends Fields>(
    { method, path, fields, countsOnce }: Endpoint<F>,
    run: (read: () => Values<F>, c: Context) => string,
  ) {
    const Asked = Model(path, fields)
    this.site[method](path, async (c) => {
      const send = (text: string, status: number) =>
        new Response(withHost(translateMarked(text, askedLanguage()), c.req.url), {
          status,
          headers: { 'Content-Type': 'application/json; charset=utf-8' },
        })
      try {
        checkSign(c)
        const body = withoutHost(await c.req.text(), c.req.url)
        const read = () => orRefuse(() => Asked.fromJson({ ...readQuery(fields, c.req.query()), ...readBody(body) }))
        const ask = () => run(read, c)
        return send(countsOnce ? this.world.step(ask) : this.world.readOnly(ask), 200)
      } catch (refusal) {
        if (refusal instanceof Refusal) return send(writeJson(refusal.body), refusal.httpStatus)
        throw refusal
      }
    })
  }
}

/** Only who knows both texts can ask for what is kept under it. */
const digestOf = (sign: string, secret: string) =>
  createHash('sha256')
    .update(sign + secret)
    .digest('hex')

function bodyOf(path: string, reply: Reply): string {
  if (reply instanceof Refusal) throw reply
  return writeJson(sayNothing(path, { status: 0, msg: 'ok', data: reply.data }))
}

/** Refuses requests that this app did not sign. Its time is not checked: clocks of phones are wrong. */
function checkSign(c: Context) {
  const header = (name: string) => c.req.header(name) ?? ''
  const signed = `App-Version${header('App-version')}AppKey${settings.appKey}Nonce${header('Nonce')}Timestamp${header('Timestamp')}`
  const sign = createHash('md5')
    .update(signed + settings.appSecret)
    .digest('hex')
    .toUpperCase()
  if (sign !== header('Sign')) throw new Refusal({ code: 403, message: '签名错误' }, 403)
}

function orRefuse<T>(read: () => T): T {
  try {
    return read()
  } catch {
    throw new Refusal({ code: 400, message: '请求格式错误' }, 400)
  }
}

function readBody(text: string): object {
  const body = text ? readJson(text) : {}
  if (!isObject(body)) throw new TypeError('a body is an object')
  return body
}

/** In an address everything is text: values of other types are written there as JSON. */
const readQuery = (fields: Fields, query: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(fields).flatMap(([key, of]) =>
      query[key] ? [[key, fits(of, query[key]) ? query[key] : readJson(query[key])]] : [],
    ),
  )
