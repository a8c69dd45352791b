import { createServer, type Server as HttpServer, type IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type Namespace, Server, type Socket } from 'socket.io'
import { type ImChanges, ImCode, ImHandshake, ImPlace, ImTime } from '../../src/models/im'
import { readJson, writeJson } from '../../src/models/json'
import { holderOf } from '../people/logins'
import { withHost, withoutHost } from '../server/addresses'
import { RateLimit } from '../server/RateLimit'
import { translateMarked, trIn } from '../texts'
import type { World } from '../World'
import { changesSince } from './changesSince'
import { deviceRequests } from './deviceRequests'
import { Groups } from './Groups'
import { guardConnections, isFromHere, isMalformed } from './guardConnections'
import { lastOf } from './messageLogs'
import { setPresence, statusesOf } from './presence'
import { Refused } from './Refused'

/** The connections to people's devices. They are told what happens; `deviceRequests.ts` answers their requests. */
export class Connections {
  readonly groups = new Groups()
  /** Messages from one person to others. What was written without a network goes out at once. */
  readonly writing = new RateLimit(100, 10_000)
  /** Everything that devices can connect to: messages, voices and games. */
  readonly services: Namespace[] = []
  private connections = new Set<Connection>()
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
    world.connections = this
    const service = this.service('')
    service.use((socket, next) => {
      const connection = this.recognise(socket)
      socket.data.connection = connection
      next(connection ? undefined : new Error('not signed in'))
    })
    service.on('connection', (socket) => this.open(socket.data.connection))
  }

  /** Takes the sockets that connect to `server`. Those that others listen for are left alone. */
  attach(server: HttpServer): () => void {
    const answer = (request: IncomingMessage, stream: Duplex, head: Buffer) => {
      stream.on('error', () => {}) // without a listener, a client that hangs up would end the process
      if (request.url?.startsWith(PATH)) this.gate.emit('upgrade', request, stream, head)
      // Nobody listens at this address: the socket would stay open for ever.
      else if (server.listenerCount('upgrade') === 1) stream.end(NO_CONNECTION, () => stream.destroy())
    }
    server.on('upgrade', answer)
    return () => server.off('upgrade', answer)
  }

  /** Another service, such as voices, with connections of its own through the same gate and guard. */
  service(name: string, options?: Parameters<typeof guardConnections>[1]): Namespace {
    const service = guardConnections(this.sockets.of(`/${name}`), options)
    this.services.push(service)
    return service
  }

  /** Ends all connections. Devices connect again by themselves once there is a cloud. */
  close() {
    this.groups.close()
    return this.sockets.close()
  }

  isOnline = (userId: number) => this.connectionsOf(userId).length > 0
  /** Whether the account is in use on another device than this one. */
  isElsewhere = (userId: number, device: string) =>
    this.connectionsOf(userId).some((connection) => connection.device !== device)

  /** Sends a person's devices what is new in their list. */
  deliver(reader: number) {
    for (const connection of this.connectionsOf(reader)) {
      if (connection.place === lastOf(this.world, reader)) continue // sent already
      const changes = changesSince(this.world, reader, connection.place)
      if (!changes) this.begin(connection)
      else this.tellChanges(connection, changes)
    }
  }

  /** Call when somebody came, went, changed rooms or blocked somebody: tells those who watch them. */
  tellStatus(userId: number) {
    for (const connection of this.connections)
      if (connection.watched.has(userId))
        connection.tell('statuses', statusesOf(this.world, connection.userId, [userId]))
  }

  /** Disconnects devices whose login has ended. */
  endWithLogin(userId: number) {
    for (const connection of this.connectionsOf(userId))
      if (!this.isSignedIn(connection)) connection.socket.disconnect(true)
  }

  /** Cuts a person's connections, as a bad network does: they come back by themselves. */
  cut(userId: number) {
    for (const connection of this.connectionsOf(userId)) connection.socket.conn.close()
  }

  private connectionsOf = (userId: number) => [...this.connections].filter((connection) => connection.userId === userId)
  private isSignedIn = ({ userId, token }: Connection) => holderOf(this.world, token) === userId

  private recognise(socket: Socket): Connection | null {
    try {
      const { user, token, device, tab, language, place } = ImHandshake.fromJson(readJson(socket.handshake.auth.hello))
      const userId = holderOf(this.world, token)
      if (!userId || user !== PREFIX + userId) return null
      const connection = new Connection(
        socket,
        userId,
        token,
        device,
        tab,
        language,
        `http://${socket.handshake.headers.host}/`,
      )
      const isKnown = place?.list === this.world.facts.get('listName') && place.last <= lastOf(this.world, userId)
      connection.place = isKnown ? place.last : -1
      return connection
    } catch {
      return null
    }
  }

  private open(connection: Connection) {
    // An account is in use on one device at a time: the others are disconnected until they send something again.
    for (const other of this.connectionsOf(connection.userId)) {
      if (other.device === connection.device) continue
      other.tell('elsewhere', {})
      other.socket.disconnect(true)
    }
    // Who fell silent would be taken for present until the dead connection is noticed.
    for (const old of this.connectionsOf(connection.userId))
      if (old.tab && old.tab === connection.tab) old.socket.conn.close()
    this.connections.add(connection)
    connection.socket.on('disconnect', (reason) => this.hangUp(connection, !reason.includes('namespace')))
    for (const name of Object.keys(deviceRequests)) {
      connection.socket.on(name, (text: unknown, reply: unknown) => {
        if (typeof reply === 'function') reply(connection.write(this.answer(connection, name, text)))
      })
    }
    const changes = connection.place < 0 ? null : changesSince(this.world, connection.userId, connection.place)
    if (changes) this.tellChanges(connection, changes)
    else this.begin(connection)
    connection.tell('time', ImTime.whole({ now: Date.now() }))
    connection.tell('ready', {})
    this.setOnline(connection.userId, true)
  }

  /** For a device that knows too little of the list: tells it to start anew and ask for pages. */
  private begin(connection: Connection) {
    const [list, last] = [this.world.facts.get('listName'), lastOf(this.world, connection.userId)]
    connection.tell('anew', ImPlace.whole({ list, last }))
    this.tellChanges(connection, changesSince(this.world, connection.userId, last)!)
  }

  private tellChanges(connection: Connection, changes: ImChanges) {
    connection.place = changes.last
    connection.tell('changes', changes)
  }

  private answer(connection: Connection, name: string, text: unknown) {
    try {
      const { world } = this
      const me = world.people.get(connection.userId)
      if (!me || !this.isSignedIn(connection)) throw new Refused('登录已过期', ImCode.notLoggedIn)
      const asked = readJson(withoutHost(String(text), connection.url))
      const data = world.step(() => deviceRequests[name]!({ world, me, connection }, asked) as object)
      return { code: ImCode.done, desc: '', data }
    } catch (error) {
      if (error instanceof Refused) return { code: error.code, desc: trIn(connection.language, error.message) }
      if (!isMalformed(error)) console.error(error)
      return { code: ImCode.refused, desc: '' }
    }
  }

  // An app that lost its network, or was closed, can't say so: its connection tells.
  private hangUp(connection: Connection, isCut: boolean) {
    this.connections.delete(connection)
    this.groups.hangUp(connection, isCut)
    if (!this.isOnline(connection.userId)) this.setOnline(connection.userId, false)
  }

  private setOnline(userId: number, isOnline: boolean) {
    if (this.world.isClosed) return
    this.world.step(() => setPresence(this.world, userId, isOnline))
  }
}

declare module '../World' {
  interface World {
    /** All connections for messages; undefined while the cloud starts. */
    connections: Connections | undefined
  }
}

const PATH = '/messages'
const PREFIX = 'prod_'
const NO_CONNECTION = 'HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n'

/** The connection of one tab in which somebody is signed in. */
export class Connection {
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
