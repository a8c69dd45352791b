import { randomUUID } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { readJson, writeJson } from '../src/models/json'
import { withHost } from './addresses'
import { holderOf } from './logins'
import type { World } from './World'

const PATH = '/messages'
const PREFIX = 'prod_'

interface Line {
  socket: WebSocket
  userId: number
  /** The address by which this device knows the cloud. */
  url: string
}

/** The message service: who is on the line, and what goes to them. */
export class Messages {
  private lines = new Set<Line>()
  private sockets = new WebSocketServer({ noServer: true })

  constructor(private world: World) {}

  /** Answers the sockets that come to `server`; those of others are left alone. */
  attach(server: Server): () => void {
    const answer = (request: IncomingMessage, stream: Duplex, head: Buffer) => {
      if (!request.url?.startsWith(PATH)) return
      this.sockets.handleUpgrade(request, stream, head, (socket) =>
        this.open(socket, `http://${request.headers.host}/`),
      )
    }
    server.on('upgrade', answer)
    return () => server.off('upgrade', answer)
  }

  isOnline = (userId: number) => [...this.lines].some((line) => line.userId === userId)

  /** A command with its data, to one person or, without a person, to everybody who is here. */
  send(cmd: string, data: unknown, userId?: number): number {
    const receivers = [...this.lines].filter((line) => userId === undefined || line.userId === userId)
    const message = {
      id: randomUUID(),
      elementType: 2,
      sender: `${PREFIX}1`,
      groupId: '',
      data: writeJson({ cmd, data }),
    }
    for (const line of receivers) line.socket.send(withHost(writeJson({ type: 'message', message }), line.url))
    return receivers.length
  }

  private open(socket: WebSocket, url: string) {
    const line: Line = { socket, userId: 0, url }
    socket.on('close', () => this.hangUp(line))
    socket.on('message', (text) => {
      const frame = readJson(String(text)) as Record<string, any>
      const answer = (more: object) => socket.send(writeJson({ type: 'answer', question: frame.question, ...more }))
      if (frame.type === 'login') answer({ isLoggedIn: this.login(line, frame) })
      else if (frame.type === 'status') answer({ statuses: this.statuses(frame.userIds) })
    })
  }

  private login(line: Line, { userId, signature }: Record<string, any>): boolean {
    const holder = holderOf(this.world, String(signature))
    if (!holder || `${PREFIX}${holder}` !== userId) return false
    line.userId = holder
    this.lines.add(line)
    this.world.step(() => this.world.people.change(holder, { isOnline: true, isAway: false }))
    return true
  }

  // A phone that lost its network, or signed out, says nothing of it: the line tells.
  private hangUp(line: Line) {
    this.lines.delete(line)
    if (!line.userId || this.isOnline(line.userId) || this.world.isClosed) return
    this.world.step(() => this.world.people.change(line.userId, { isOnline: false, isAway: false }))
  }

  private statuses(userIds: string[]) {
    return Object.fromEntries(
      userIds.map((id) => [id, this.world.people.get(Number(id.replace(PREFIX, '')))?.isOnline ?? false]),
    )
  }
}
