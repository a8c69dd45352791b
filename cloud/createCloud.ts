import { timingSafeEqual } from 'node:crypto'
import { Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { account } from './account'
import { translateAddresses } from './addresses'
import { serveCertification } from './certification'
import { checkIn } from './checkIn'
import { runCommand } from './commands'
import { configuration, servePublished } from './configuration'
import { dressUp } from './dressUp'
import { serveFaces } from './faces'
import { serveFiles } from './files'
import { gifts } from './gifts'
import { createApi, type Subject } from './http'
import { intimacy } from './intimacy'
import { letters } from './letters'
import { serveLevelsPage } from './levelsPage'
import { logs } from './logs'
import { Messages } from './messages'
import { missions } from './missions'
import { moments } from './moments'
import { type Reports, serveOutside } from './outside'
import { servePages } from './pages'
import { completePeople, people } from './people'
import { servePictures } from './pictures/servePictures'
import { profile } from './profile'
import { relations } from './relations'
import { rooms } from './rooms'
import { soundCards } from './soundCards'
import { isSigned, storage } from './storage'
import { teenMode } from './teenMode'
import { serveVoices } from './voices'
import type { World } from './World'
import { wallet } from './wallet'

const subjects: Subject[] = [
  people,
  account,
  profile,
  relations,
  rooms,
  teenMode,
  letters,
  soundCards,
  moments,
  gifts,
  intimacy,
  wallet,
  missions,
  checkIn,
  dressUp,
  configuration,
  storage,
  logs,
]

export function createWorld(): World {
  const world = { lastId: 2000 } as World
  for (const subject of subjects) subject.seed?.(world)
  return world
}

/** A world that an older version saved lacks what came later: that comes from a fresh one. */
export function completeWorld(saved: Partial<World>): World {
  const fresh = createWorld()
  const lastId = Math.max(fresh.lastId, saved.lastId ?? 0)
  return { ...fresh, ...saved, lastId, people: { ...fresh.people, ...completePeople(saved.people ?? {}) } }
}

export interface Cloud {
  world: World
  reports: Reports
  messages: Messages
  site: Hono
}

interface Options {
  /** Where uploaded files lie. */
  folder: string
  /** Lets commands in; without it there are none. */
  commandKey?: string
  onChange?: () => void
}

/** The whole outside in one process: what the app asks of servers, and of other people's services. */
export function createCloud(world: World, { folder, commandKey, onChange }: Options): Cloud {
  const reports: Reports = { events: [], crashes: [] }
  const messages = new Messages(world)
  const site = new Hono()
  site.onError((error) => {
    if (error instanceof HTTPException) return error.getResponse()
    console.error(error)
    return Response.json({ code: 500, message: '服务器开小差了' }, { status: 500 })
  })
  if (onChange) {
    site.use('*', async (c, next) => {
      await next()
      if (c.req.method !== 'GET') onChange()
    })
  }

  const api = createApi()
  for (const subject of subjects) subject.serve?.(api, world)
  site.use('/api/*', translateAddresses)
  site.route('/api', api)
  serveFaces(site)
  servePictures(site)
  serveVoices(site)
  servePages(site)
  serveLevelsPage(site)
  serveCertification(site, world)
  servePublished(site)
  serveFiles(site, folder, (c) => isSigned(world, c))
  serveOutside(site, world, reports)

  site.post('/command', async (c) => {
    if (!commandKey || !isSame(c.req.header('Authorization') ?? '', commandKey)) return c.text('no entry', 403)
    try {
      return c.text(runCommand({ world, messages, folder }, await c.req.json()))
    } catch (error) {
      return c.text(String(error), 400)
    }
  })
  return { world, reports, messages, site }
}

const isSame = (one: string, other: string) =>
  one.length === other.length && timingSafeEqual(Buffer.from(one), Buffer.from(other))
