import { randomBytes, randomInt } from 'node:crypto'
import type { Context, Hono } from 'hono'
import { isObject } from '../src/models/fieldTypes'
import { writeJson } from '../src/models/json'
import { Model, text } from '../src/models/Model'
import type { Account } from './people/people'
import type { CloudModule } from './server/http'
import type { Table } from './store/Table'
import type { World } from './World'

/** The services of others that the app speaks with: the carrier, WeChat, the receivers of reports. */
export function serveOutside(site: Hono, world: World, reports: Reports) {
  site.get('/outside/reachable', (c) => c.text('ok'))

  site.get('/outside/carrier/number', (c) => {
    const number = world.step(() => numberOf(world, c.req.query('device') ?? ''))
    return c.json({ number: `${number.slice(0, 3)}****${number.slice(7)}` })
  })
  site.post('/outside/carrier/token', async (c) => {
    const { device } = await readAsked(c)
    return c.json({ token: world.step(() => createVoucher(world, ['phone', numberOf(world, device)])) })
  })

  site.get('/outside/wechat/people', (c) =>
    c.json([1, 2, 3].map((id) => ({ id: `wx${id}`, name: `微信好友${id}`, face: `/faces/wx${id}.webp` }))),
  )
  site.post('/outside/wechat/code', async (c) => {
    const { id } = await readAsked(c)
    return c.json({ code: world.step(() => createVoucher(world, ['weChat', id.slice(0, LONGEST_NAME)])) })
  })

  site.post('/outside/analytics', (c) => receive(c, reports.events))
  site.post('/outside/crashes', (c) => receive(c, reports.crashes))
}

declare module './World' {
  interface World {
    /** The number of the SIM card in each device, drawn when the carrier is first asked. */
    simCards: Table<string, string>
  }
}

const KEPT_RECORDS = 1000
/** Of all kept records together, in characters. */
const MOST_KEPT = 16 << 20

/** Who asks the carrier or WeChat. */
class Asked extends Model('Asked', { device: text, id: text }) {}
/** No honest name of a device or of a person is longer. */
const LONGEST_NAME = 100
const readAsked = async (c: Context) => Asked.fromJson(await c.req.json())

/** What the app reported to the receivers of statistics and crashes, newest last. */
export interface Reports {
  events: Record<string, any>[]
  crashes: Record<string, any>[]
}

const sizes = new WeakMap<object, number>()
function sizeOf(record: object): number {
  const size = sizes.get(record) ?? writeJson(record).length
  sizes.set(record, size)
  return size
}

/** Takes a list of records. One whose answer was lost comes again, and counts once. */
async function receive(c: Context, kept: Record<string, any>[]) {
  const records = await c.req.json().catch(() => null)
  if (!Array.isArray(records)) return c.text('a list of records is expected', 400)
  const known = new Set(kept.map(({ id }) => id))
  kept.push(...records.slice(-KEPT_RECORDS).filter((record) => isObject(record) && !known.has(record.id)))
  // Anybody can send records of any size: so the oldest go when all together are too large.
  let left = MOST_KEPT
  const tooOld = kept.findLastIndex((record) => (left -= sizeOf(record)) < 0)
  kept.splice(0, Math.max(tooOld + 1, kept.length - KEPT_RECORDS))
  return c.body(null, 204)
}

/** A code by which the carrier or WeChat vouches for somebody: signing in takes it. */
function createVoucher(world: World, account: Account): string {
  const code = randomBytes(16).toString('base64url')
  world.vouchers.put(code, account)
  return code
}

function numberOf({ simCards }: World, device: string): string {
  const name = device.slice(0, LONGEST_NAME)
  return simCards.get(name) ?? simCards.put(name, `139${String(randomInt(100_000_000)).padStart(8, '0')}`)
}

export const outside: CloudModule = { tables: ['simCards'] }
