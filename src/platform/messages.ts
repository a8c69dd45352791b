import { readJson, writeJson } from '../models/json'

/** What a message carries. */
export const ElementType = { text: 1, custom: 2, image: 3, sound: 4 } as const

export interface ImMessage {
  id: string
  elementType: number
  /** With the prefix of its environment: "prod_1001". */
  sender: string
  /** Empty in a chat of two. */
  groupId: string
  /** The text, or the JSON text of a custom message. */
  data: string
}

export interface MessageServiceEvents {
  /** The line stands, for the first time or after it was cut. */
  onLoggedIn(): void
  onMessage(message: ImMessage): void
  /** The same person signed in elsewhere, or the signature ran out. */
  onKickedOffline(): void
}

/** Carries messages between people, and from the server. */
export interface MessageService {
  login(userId: string, signature: string, events: MessageServiceEvents): Promise<boolean>
  logout(): void
  /** Who of them is online. */
  getUserStatus(userIds: readonly string[]): Promise<Readonly<Record<string, boolean>>>
}

const RETRY_MS = 3000

type Frame = { type: string; [key: string]: any }

/** One socket to the local message service. It comes back by itself when the line was cut. */
export class BrowserMessageService implements MessageService {
  private socket: WebSocket | null = null
  private hello: Frame | null = null
  private events: MessageServiceEvents | null = null
  private waiting = new Map<number, (answer: Frame) => void>()
  private lastQuestion = 0

  constructor(private address: string) {}

  login(userId: string, signature: string, events: MessageServiceEvents): Promise<boolean> {
    this.logout()
    this.events = events
    this.hello = { type: 'login', userId, signature }
    return this.connect()
  }

  logout() {
    this.hello = null
    this.socket?.close()
    this.socket = null
    this.forgetQuestions()
  }

  async getUserStatus(userIds: readonly string[]) {
    const answer = await this.ask({ type: 'status', userIds })
    return (answer?.statuses ?? {}) as Record<string, boolean>
  }

  private connect(): Promise<boolean> {
    const hello = this.hello!
    const socket = new WebSocket(this.address)
    this.socket = socket
    return new Promise((settle) => {
      socket.onopen = async () => {
        const isLoggedIn = (await this.ask(hello))?.isLoggedIn === true
        if (isLoggedIn) this.events?.onLoggedIn()
        settle(isLoggedIn)
      }
      socket.onmessage = (event) => this.hear(readJson(event.data) as Frame)
      socket.onclose = () => {
        settle(false)
        // After a sign-out the next person's line may stand already, with questions of its own.
        if (this.socket !== socket) return
        this.forgetQuestions()
        setTimeout(() => this.hello === hello && void this.connect(), RETRY_MS)
      }
    })
  }

  private forgetQuestions() {
    for (const answer of this.waiting.values()) answer({ type: 'closed' })
    this.waiting.clear()
  }

  private ask(frame: Frame): Promise<Frame | null> {
    const { socket } = this
    if (socket?.readyState !== WebSocket.OPEN) return Promise.resolve(null)
    return new Promise((settle) => {
      const question = ++this.lastQuestion
      this.waiting.set(question, settle)
      socket.send(writeJson({ ...frame, question }))
    })
  }

  private hear(frame: Frame) {
    if (frame.type === 'answer') {
      this.waiting.get(frame.question)?.(frame)
      this.waiting.delete(frame.question)
    } else if (frame.type === 'kicked') {
      this.logout()
      this.events?.onKickedOffline()
    } else if (frame.type === 'message') {
      this.events?.onMessage(frame.message)
    }
  }
}
