/*
 * Puts the cloud together around one world and gives back the site, the connections and a way to
 * run commands. Requests pass the middleware first, then the API, the pages and files, and the
 * services of others. Hono runs handlers in the order in which they were added, so the checks have
 * to be registered before the routes they guard. Commands take one path, whether they come by HTTP
 * or from a direct call.
 */
import { timingSafeEqual } from 'node:crypto'
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { contextStorage } from 'hono/context-storage'
import { servePublicConfig } from './configuration'
import { GameConnections } from './games/GameConnections'
import { noteVoice } from './home/ownVoice'
import { Connections } from './messages/Connections'
import { isMalformed } from './messages/guardConnections'
import { modules } from './modules'
import { type Reports, serveOutside } from './outsideServices'
import { serveLevelsPage } from './pages/levels'
import { serveRules } from './pages/rulesAndHelp'
import { serveTerms } from './pages/terms'
import { serveTryout } from './pages/tryout'
import { answerNotFound, servePageFont } from './pages/webPage'
import { serveFaces } from './people/faces'
import { serveVoices } from './people/recordedVoices'
import { servePictures } from './pictures/servePictures'
import { Voices } from './rooms/Voices'
import { runCommand } from './server/commands'
import { serveFiles } from './server/files'
import { Api } from './server/http'
import { isOwnHost } from './server/isOwnHost'
import { signerOf } from './server/storage'
import { inChinese } from './spoken'
import { tr } from './texts'
import type { World } from './World'

/** The local cloud in one process: the app's own servers, and the services of others that it uses. */
export function createCloud(world: World, { folder, commandKey, knowsRepeats }: Options): Cloud {
  // The same object goes to serveOutside and into the result, so whoever made the cloud can read
  // what is noted there.
  const reports: Reports = { events: [], crashes: [] }
  const connections = new Connections(world)
  // Voices and games each get a service of the same Connections, and are put on the world, where
  // code that holds only the world can reach them.
  world.voices = new Voices(world, connections.service('audio'))
  world.gameConnections = new GameConnections(world, connections.service('games', { isFramed: true }))
  const site = new Hono()
  // Has to come before the handlers: code they call can then get at the current request without
  // having it passed along.
  site.use(contextStorage())
  // Stands before the routes, so a request under a foreign host name ends with 421 and reaches
  // none of them.
  site.use((c, next) =>
    isOwnHost(new URL(c.req.url).host)
      ? next()
      : Promise.resolve(c.text('Open it as localhost, or by its address', 421)),
  )
  // 4 << 20 is 4,194,304 bytes. The limit covers these three paths only.
  for (const path of ['/api/*', '/outside/*', '/command'])
    site.use(path, bodyLimit({ maxSize: MOST_BYTES, onError: (c) => c.text('Payload Too Large', 413) }))
  site.notFound(answerNotFound)
  site.onError((error) => {
    // Malformed input is the sender's mistake: it gets a 400 and stays out of the log. Other
    // errors are logged and answered with a 500 that does not tell the cause.
    if (isMalformed(error)) return Response.json({ code: 400, message: tr('请求格式错误') }, { status: 400 })
    console.error(error)
    return Response.json({ code: 500, message: tr('服务器开小差了') }, { status: 500 })
  })

  const api = new Api(world, knowsRepeats)
  // A module may add to the API, to the site, to both or to neither, hence the optional calls.
  for (const module of Object.values(modules)) {
    module.serve?.(api, world)
    module.serveSite?.(site, world)
  }
  // Hono copies the routes that exist at the moment of mounting, so this has to follow the loop:
  // routes added to the API afterwards would not be found.
  site.route('/api', api.site)
  serveFaces(site)
  servePictures(site)
  serveVoices(site)
  servePageFont(site)
  serveTerms(site)
  serveRules(site)
  serveTryout(site)
  serveLevelsPage(site)
  servePublicConfig(site)
  serveFiles(site, folder, {
    signerOf: (c) => signerOf(world, c),
    onStored: (person, address, path) => noteVoice(world, person, address, path),
  })
  serveOutside(site, world, reports)

  // All commands share one set of names: if two modules used the same one, the later would replace
  // the earlier. Modules without commands add nothing.
  const commands = Object.assign({}, ...Object.values(modules).map((module) => module.commands))
  // Errors pass through here. A direct caller has to catch them, while the route below turns them
  // into a 400 with the error as its text.
  const command = (words: string[]) => inChinese(runCommand(commands, { world, folder }, words))
  site.post('/command', async (c) => {
    // Without a commandKey the route refuses everyone. The key is compared before the body is
    // read.
    if (!commandKey || !isSame(c.req.header('Authorization') ?? '', commandKey)) return c.text('no entry', 403)
    const words = await c.req.json()
    try {
      return c.text(command(words))
    } catch (error) {
      return c.text(String(error), 400)
    }
  })
  return { world, reports, connections, site, command }
}

export interface Cloud {
  world: World
  reports: Reports
  connections: Connections
  site: Hono
  /** Runs a command, as `npm run cloud` does, and gives what it prints. */
  command(words: string[]): string
}

/** The largest body of a request. Uploaded files are not limited by it. */
const MOST_BYTES = 4 << 20

interface Options {
  /** Where uploaded files lie. */
  folder: string
  /** Lets commands in; without it there are none. */
  commandKey?: string
  /** False: like other servers, it does a request again that comes again. */
  knowsRepeats?: boolean
}

/**
 * Different lengths end it at once. For equal ones timingSafeEqual takes the same time wherever
 * the first difference is, so the time of an answer does not tell how much of a key was right.
 */
const isSame = (one: string, other: string) =>
  one.length === other.length && timingSafeEqual(Buffer.from(one), Buffer.from(other))
