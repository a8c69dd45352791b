import { createServer, type Server as HttpServer, type IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type Namespace, Server, type Socket } from 'socket.io'
import { type ImChanges, ImCode, ImHello, ImPlace, ImTime } from '../../src/models/im'
import { readJson, writeJson } from '../../src/models/json'
import { holderOf } from '../people/logins'
import { withHost, withoutHost } from '../server/addresses'
import { translateMarked, trIn } from '../texts'
import type { World } from '../World'
import { answers } from './answers'
import { changesSince } from './changes'
import { Groups } from './Groups'
import { guardLines, isFromHere, isMalformed } from './guardLines'
import { lastOf } from './lists'
import { Pace } from './Pace'
import { setPresence, statusesOf } from './presence'
import { Refused } from './Refused'

declare module '../World' {
  interface World {
    /** All connections for messages; undefined while the cloud starts. */
    lines: Lines | undefined
  }
}

const PATH = '/messages'
const PREFIX = 'prod_'
const NO_LINE = 'HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n'

/** The connection of one tab in which somebody is signed in. */
export class Line {
  /** The highest number of the person's list that this tab has been sent. */
  place = 0
  /** The people whose online status it is told. */
  readonly watched = new Set<number>()

  constructor(
    readonly socket: Socket,
    readonly userId: number,
    readonly token: string,
    readonly device: string,
    readonly tab: string,
    readonly language: string,
    /** The address by which this device knows the cloud. */
    readonly url: string,
  ) {}

  /** In the language of this device, with the address by which it knows the cloud. */
  write = (body: unknown) => withHost(translateMarked(writeJson(body), this.language), this.url)
  tell = (name: string, body: unknown) => this.socket.emit(name, this.write(body))
}

/** The connections to people's devices. They are told what happens; `answers.ts` answers their requests. */
export class Lines {
  readonly groups = new Groups()
  /** Messages from one person to others. What was written without a network goes out at once. */
  readonly writing = new Pace(100, 10_000)
  /** Everything that devices can connect to: messages, voices and games. */
  readonly services: Namespace[] = []
  private lines = new Set<Line>()
  // Never opened: it only takes over connections from the real server.
  private gate = createServer()
  private sockets = new Server(this.gate, {
    path: PATH,
    transports: ['websocket'],
    serveClient: false,
    allowRequest: (request, decide) => decide(null, isFromHere(request)),
    pingInterval: 5000,
    pingTimeout: 8000,
  })

  constructor(private world: World) {
    world.lines = this
    const service = this.service('')
    service.use((socket, next) => {
      const line = this.recognise(socket)
      socket.data.line = line
      next(line ? undefined : new Error('not signed in'))
    })
    service.on('connection', (socket) => this.open(socket.data.line))
  }

  /** Takes the sockets that connect to `server`. Those that others listen for are left alone. */
  attach(server: HttpServer): () => void {
    const answer = (request: IncomingMessage, stream: Duplex, head: Buffer) => {
      stream.on('error', () => {}) // without a listener, a client that hangs up would end the process
      if (request.url?.startsWith(PATH)) this.gate.emit('upgrade', request, stream, head)
      // Nobody listens at this address: the socket would stay open for ever.
      else if (server.listenerCount('upgrade') === 1) stream.end(NO_LINE, () => stream.destroy())
    }
    server.on('upgrade', answer)
    return () => server.off('upgrade', answer)
  }

  /** Another service, such as voices, with connections of its own through the same gate and guard. */
  service(name: string, options?: Parameters<typeof guardLines>[1]): Namespace {
    const service = guardLines(this.sockets.of(`/${name}`), options)
    this.services.push(service)
    return service
  }

  /** Ends all connections. Devices connect again by themselves once there is a cloud. */
  close() {
    this.groups.close()
    return this.sockets.close()
  }

  isOnline = (userId: number) => this.linesOf(userId).length > 0
  /** Whether the account is in use on another device than this one. */
  isElsewhere = (userId: number, device: string) => this.linesOf(userId).some((line) => line.device !== device)

  /** Sends a person's devices what is new in their list. */
  deliver(reader: number) {
    for (const line of this.linesOf(reader)) {
      if (line.place === lastOf(this.world, reader)) continue // sent already
      const changes = changesSince(this.world, reader, line.place)
      if (!changes) this.begin(line)
      else this.tellChanges(line, changes)
    }
  }

  /** Call when somebody came, went, changed rooms or blocked somebody: tells those who watch them. */
  tellStatus(userId: number) {
    for (const line of this.lines)
      if (line.watched.has(userId)) line.tell('statuses', statusesOf(this.world, line.userId, [userId]))
  }

  /** Disconnects devices whose login has ended. */
  endWithLogin(userId: number) {
    for (const line of this.linesOf(userId)) if (!this.isSignedIn(line)) line.socket.disconnect(true)
  }

  /** Cuts a person's connections, as a bad network does: they come back by themselves. */
  cut(userId: number) {
    for (const line of this.linesOf(userId)) line.socket.conn.close()
  }

  private linesOf = (userId: number) => [...this.lines].filter((line) => line.userId === userId)
  private isSignedIn = ({ userId, token }: Line) => holderOf(this.world, token) === userId

  private recognise(socket: Socket): Line | null {
    try {
      const { user, token, device, tab, language, place } = ImHello.fromJson(readJson(socket.handshake.auth.hello))
      const userId = holderOf(this.world, token)
      if (!userId || user !== PREFIX + userId) return null
      const line = new Line(socket, userId, token, device, tab, language, `http://${socket.handshake.headers.host}/`)
      const isKnown = place?.list === this.world.facts.get('listName') && place.last <= lastOf(this.world, userId)
      line.place = isKnown ? place.last : -1
      return line
    } catch {
      return null
    }
  }

  private open(line: Line) {
    // An account is in use on one device at a time: the others are disconnected until they send something again.
    for (const other of this.linesOf(line.userId)) if (other.device !== line.device) other.socket.disconnect(true)
    // Who fell silent would be taken for present until the dead connection is noticed.
    for (const old of this.linesOf(line.userId)) if (old.tab && old.tab === line.tab) old.socket.conn.close()
    this.lines.add(line)
    line.socket.on('disconnect', (reason) => this.hangUp(line, !reason.includes('namespace')))
    for (const name of Object.keys(answers)) {
      line.socket.on(name, (text: unknown, reply: unknown) => {
        if (typeof reply === 'function') reply(line.write(this.answer(line, name, text)))
      })
    }
    const changes = line.place < 0 ? null : changesSince(this.world, line.userId, line.place)
    if (changes) this.tellChanges(line, changes)
    else this.begin(line)
    line.tell('time', ImTime.whole({ now: Date.now() }))
    line.tell('ready', {})
    this.setOnline(line.userId, true)
  }

  /** For a device that knows too little of the list: tells it to start anew and ask for pages. */
  private begin(line: Line) {
    const [list, last] = [this.world.facts.get('listName'), lastOf(this.world, line.userId)]
    line.tell('anew', ImPlace.whole({ list, last }))
    this.tellChanges(line, changesSince(this.world, line.userId, last)!)
  }

  private tellChanges(line: Line, changes: ImChanges) {
    line.place = changes.last
    line.tell('changes', changes)
  }

  private answer(line: Line, name: string, text: unknown) {
    try {
      const { world } = this
      const me = world.people.get(line.userId)
      if (!me || !this.isSignedIn(line)) throw new Refused('登录已过期', ImCode.notLoggedIn)
      const asked = readJson(withoutHost(String(text), line.url))
      const data = world.step(() => answers[name]!({ world, me, line }, asked) as object)
      return { code: ImCode.done, desc: '', data }
    } catch (error) {
      if (error instanceof Refused) return { code: error.code, desc: trIn(line.language, error.message) }
      if (!isMalformed(error)) console.error(error)
      return { code: ImCode.refused, desc: '' }
    }
  }

  // An app that lost its network, or was closed, can't say so: its connection tells.
  private hangUp(line: Line, isCut: boolean) {
    this.lines.delete(line)
    this.groups.hangUp(line, isCut)
    if (!this.isOnline(line.userId)) this.setOnline(line.userId, false)
  }

  private setOnline(userId: number, isOnline: boolean) {
    if (this.world.isClosed) return
    this.world.step(() => setPresence(this.world, userId, isOnline))
  }
}
