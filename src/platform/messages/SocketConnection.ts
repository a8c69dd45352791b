import type { Socket } from 'socket.io-client'
import {
  ImChanges,
  ImCode,
  type ImConversation,
  ImConversationPage,
  ImHandshake,
  ImHistoryPage,
  ImMessage,
  ImPlace,
  ImRemoval,
  ImStatuses,
  ImTime,
  ImUnread,
  ServiceAccount,
} from '../../models/im'
import { writeJson } from '../../models/json'
import { deviceSuffix, randomId } from '../device'
import { connectSocket, openSocket, reviveSocket } from '../openSocket'
import { onClockDoubt, serverNow, setServerTime } from '../serverClock'
import { openTabConnection, type TabConnection } from '../tabs'
import { DeviceMessages } from './DeviceMessages'
import type { ImAnswer, MessageConnection, MessageConnectionEvents, MessageLogin } from './MessageService'
import { done, failedWith, type Readable, readAnswer, readEvent } from './readAnswer'

/** The connection to the message service over a socket. Each tab has its own; for the service they are one device. */
export class SocketConnection implements MessageConnection {
  private socket: Socket | null = null
  private device: DeviceMessages
  private tabs: TabConnection<TabWords>
  private place: ImPlace | null = null
  private readonly tab = randomId(8)
  private isReady = false
  /** Another device has taken over. */
  private isElsewhere = false
  private isClosed = false
  private waiting = new Set<() => void>()
  /** Chats that were read while there was no connection, and up to which message. */
  private unsentReads = new Map<number, number>()
  private stopListening: () => void
  private stopWatchingClock = onClockDoubt(() => this.askTime())

  constructor(
    private options: ConnectionOptions,
    private login: MessageLogin,
    private events: MessageConnectionEvents,
  ) {
    const name = `messages_${login.userId}${deviceSuffix()}`
    this.device = new DeviceMessages(name, login.userId, options.onTrouble)
    this.tabs = openTabConnection(name)
    this.stopListening = this.tabs.listen(this.hearTab)
    void this.connect()
  }

  takeOver() {
    if (this.isEnded) connectSocket(this.socket!)
  }

  async ensureConnected() {
    if (this.socket) await reviveSocket(this.socket)
  }

  dispose() {
    this.hangUp()
    this.device.close()
  }

  async signOut() {
    this.hangUp()
    const unsent = await this.device.forget()
    this.device.close()
    return unsent
  }

  private hangUp() {
    this.isClosed = true
    this.stopListening()
    this.stopWatchingClock()
    this.socket?.disconnect()
    this.setReady(false)
  }

  // Without a connection a message waits for one. The time counts from when it was written, so that of ten waiting
  // messages the last one fails together with the first. Lost ones are sent again under the same id.
  // The cloud wakes no phone: it has no use for what a push needs.
  async send(message: ImMessage) {
    this.takeOver()
    const hasWaited = Math.max(0, serverNow() - message.time)
    const answer = await this.ask('send', message, ImMessage, Math.max(0, ANSWER_MS - hasWaited))
    if (answer.data && !message.groupId) void this.device.dropUnsent(message.id)
    return answer
  }

  async keep(message: ImMessage) {
    // Written right after a login, it could not say yet what stood before it.
    const isPlaced = message.status === 'failed' && message.after > 0
    const placed = isPlaced ? message : message.with({ after: this.place?.last ?? 0 })
    const isLeaving = placed.status === 'sending'
    await this.device.keep(isLeaving ? placed.with({ status: 'failed' }) : placed)
    if (!isLeaving) this.tabs.tell({ kept: placed.toJson() })
    return placed
  }

  stored = (peer: number, before?: ImMessage) => this.device.page(peer, before)
  onlyHere = (peer: number, from: number, before?: ImMessage) => this.device.onlyHere(peer, from, before)
  unsentAmong = (ids: readonly string[]) => this.device.unsentAmong(ids)
  isStored = (message: ImMessage) => this.device.has(message)
  storedConversations = () => this.device.conversations()
  unsent = () => this.device.unsent()
  conversation = (peer: number) => this.device.conversation(peer)

  async history(peer: number, before?: ImMessage): Promise<ImAnswer<readonly ImMessage[]>> {
    const answer = await this.ask('history', { peer, before: before && Math.ceil(before.place) }, ImHistoryPage)
    if (answer.data) void this.device.keepPage(answer.data, before)
    return { ...answer, data: answer.data?.messages ?? null }
  }

  async conversations(next: string) {
    const answer = await this.ask('conversations', { next }, ImConversationPage)
    if (answer.data) void this.device.keepConversations(answer.data)
    return answer
  }

  async markRead(peer: number, upTo: number) {
    const answer = await this.ask('read', { peer, up_to: upTo })
    if (answer.code === ImCode.noAnswer) this.unsentReads.set(peer, upTo)
    else this.unsentReads.delete(peer)
    return answer
  }
  private sendUnsentReads() {
    for (const [peer, upTo] of this.unsentReads) void this.markRead(peer, upTo)
    this.unsentReads.clear()
  }
  recall = ({ id }: ImMessage) => this.ask('recall', { id })
  removeConversation = (peer: number) => this.ask('remove_conversation', { peer })
  pinConversation = (peer: number, isPinned: boolean) => this.ask('pin', { peer, is_pinned: isPinned })

  async removeMessages(peer: number, messages: readonly ImMessage[]): Promise<ImAnswer> {
    const ids = messages.map(({ id }) => id)
    const isKnown = messages.some(({ number }) => number > 0)
    const answer = isKnown ? await this.ask('remove', { peer, ids }) : done
    if (answer.code !== ImCode.done) return answer
    await this.device.remove(ids)
    this.tabs.tell({ removed: ids, peer })
    return answer
  }

  /** The cloud knows people by their accounts, and believes no device about them. */
  setProfile = async () => done

  async statuses(users: readonly number[]): Promise<ImAnswer<ReadonlyMap<number, boolean>>> {
    const answer = await this.ask('statuses', { users }, ImStatuses)
    return { ...answer, data: answer.data && toMap(answer.data) }
  }

  private async askTime() {
    const { data } = await this.ask('time', {}, ImTime)
    if (data) setServerTime(data.now)
  }

  join = (group: string) => this.ask('join', { group })
  quit = (group: string) => this.ask('quit', { group })

  private async connect() {
    const [place, known] = await Promise.all([this.device.place(), this.device.conversations()])
    if (this.isClosed) return
    this.place = place
    if (known.length > 0) this.events.onUnread(countUnread(known))
    this.socket = openSocket(this.options.url, (give) => give({ hello: writeJson(this.handshake()) }))
    this.hear(this.socket)
  }

  private handshake = () =>
    ImHandshake.whole({
      user: PREFIX + this.login.userId,
      token: this.login.token,
      device: this.options.device,
      tab: this.tab,
      language: this.options.language(),
      place: this.place,
    })

  private hear(socket: Socket) {
    const on = <M>(name: string, as: Readable<M>, run: (news: M) => void) =>
      socket.on(name, (text: string) => {
        try {
          run(readEvent(text, as, this.options.onTrouble))
        } catch (error) {
          this.options.onTrouble(error)
        }
      })
    on('anew', ImPlace, (place) => this.reset(place))
    on('changes', ImChanges, (changes) => this.take(changes))
    on('message', ImMessage, (message) => this.events.onMessage(message, true))
    on('statuses', ImStatuses, (statuses) => this.events.onStatuses(toMap(statuses)))
    on('time', ImTime, ({ now }) => setServerTime(now))
    socket.on('elsewhere', () => void (this.isElsewhere = true))
    socket.on('ready', () => {
      this.isElsewhere = false
      this.setReady(true)
      this.tabs.tell({ connected: this.options.device })
      this.sendUnsentReads()
    })
    socket.on('disconnect', this.onDisconnect)
    socket.on('connect_error', this.onDisconnect)
  }

  /** The service has ended or refused the connection. One that was only lost is opened again. */
  private get isEnded() {
    return this.socket?.active === false
  }

  private onDisconnect = () => {
    this.setReady(false)
    if (!this.isEnded || this.isClosed) return
    for (const go of [...this.waiting]) go()
    this.events.onLoggedOut(this.isElsewhere)
  }

  private reset(place: ImPlace) {
    this.place = place
    void this.device.reset(place)
    this.events.onMissedTooMuch()
  }

  private take(changes: ImChanges) {
    this.place = ImPlace.whole(changes)
    void this.device.apply(changes)
    if (changes.removals.length > 0) this.events.onRemoved(changes.removals)
    for (const message of changes.messages) this.events.onMessage(message, message.number > changes.since)
    if (changes.conversations.length > 0) this.events.onConversations(changes.conversations)
    this.events.onUnread(changes.unread)
  }

  private hearTab = (words: TabWords) => {
    if ('connected' in words) {
      // Another device had taken over, and this one has taken the account back.
      if (words.connected === this.options.device) this.takeOver()
    } else if ('kept' in words) this.events.onMessage(ImMessage.fromJson(words.kept), false)
    else this.events.onRemoved([ImRemoval.of({ peer: words.peer, ids: words.removed })])
  }

  private setReady(isReady: boolean) {
    if (this.isReady !== isReady && !this.isClosed) this.events.onConnected(isReady)
    this.isReady = isReady
    if (isReady || this.isClosed) for (const go of [...this.waiting]) go()
  }

  /** Waits up to `ms` for a connection. */
  private waitUntilReady(ms: number): Promise<boolean> {
    if (this.isReady || this.isClosed || this.isEnded) return Promise.resolve(this.isReady)
    return new Promise((settle) => {
      const go = () => {
        clearTimeout(timer)
        this.waiting.delete(go)
        settle(this.isReady)
      }
      const timer = setTimeout(go, ms)
      this.waiting.add(go)
    })
  }

  private async ask<M = unknown>(
    name: string,
    body: object,
    as?: Readable<M>,
    patience = LINE_MS,
  ): Promise<ImAnswer<M>> {
    const end = performance.now() + ANSWER_MS
    while (await this.waitUntilReady(Math.min(patience, end - performance.now()))) {
      const text = await this.socket!.timeout(Math.max(end - performance.now(), 1))
        .emitWithAck(name, writeJson(body))
        .catch(() => null)
      if (text !== null) return readAnswer(text, as, this.options.onTrouble)
      if (performance.now() >= end) break // else the connection was lost before the answer came
    }
    return failedWith(this.isEnded ? ImCode.notLoggedIn : ImCode.noAnswer)
  }
}

/** How long a message may take before it counts as failed. */
export const ANSWER_MS = 15_000
/** How long requests other than messages wait for a connection. */
const LINE_MS = 5000
const PREFIX = 'prod_'

/** What a tab tells the others: changes that the service does not know of, and that this device is connected. */
type TabWords = { kept: object } | { removed: string[]; peer: number } | { connected: string }

export interface ConnectionOptions {
  /** The address of the service, and the name of this device. */
  url: string
  device: string
  /** The language for the service's error texts. */
  language(): string
  onTrouble(error: unknown): void
}

const toMap = ({ online, offline }: ImStatuses): ReadonlyMap<number, boolean> =>
  new Map([...online.map((id) => [id, true] as const), ...offline.map((id) => [id, false] as const)])

function countUnread(known: readonly ImConversation[]): ImUnread {
  const interactions = known.find(({ peer }) => peer === ServiceAccount.interactions)?.unread ?? 0
  return ImUnread.whole({ chats: known.reduce((sum, { unread }) => sum + unread, 0) - interactions, interactions })
}
