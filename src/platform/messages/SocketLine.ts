/*
 * Keeps one tab's connection to the message service, asks it questions and passes on what it
 * reports. The constructor reads the place and the conversations from the device's store and then
 * opens the socket. Requests go through ask(), which waits in stands() until 'ready' has come.
 * Changes from the service move the place in memory, go to the store and reach the app through the
 * callbacks in `events`. A line that only broke is tried again by the socket, while a refused one
 * calls onLoggedOut() and rests until comeBack() or send().
 */
import type { Socket } from 'socket.io-client'
import {
  ImChanges,
  ImCode,
  type ImConversation,
  ImConversationPage,
  ImHello,
  ImHistoryPage,
  ImMessage,
  ImPlace,
  ImRemoval,
  ImStatuses,
  ImUnread,
  ServiceAccount,
} from '../../models/im'
import { writeJson } from '../../models/json'
import { deviceSuffix } from '../device'
import { openSocket } from '../openSocket'
import { openTabLine, type TabLine } from '../tabs'
import { DeviceMessages } from './DeviceMessages'
import type { ImAnswer, MessageLine, MessageLineEvents, Signature } from './MessageService'
import { done, nothing, type Readable, readAnswer, readNews } from './readAnswer'

/** How long a message may take before it counts as failed. */
export const ANSWER_MS = 15_000
/** Questions don't wait that long for a line that is cut. */
const LINE_MS = 5000
/** A line that stands answers sooner. */
const PING_MS = 1500
/** The service shows every 5 s that the line stands. */
const PULSE_MS = 6000
const PREFIX = 'prod_'

/** What one tab did that the service does not hear of. */
type TabWords = { kept: object } | { removed: string[]; peer: number }

export interface LineOptions {
  /** Where the service is, and the name of this device. */
  url: string
  device: string
  /** In which it says why it refuses something. */
  language(): string
  onTrouble(error: unknown): void
}

/** A line over a socket. Each tab has one; together they are one device. */
export class SocketLine implements MessageLine {
  private socket: Socket | null = null
  private device: DeviceMessages
  private tabs: TabLine<TabWords>
  /**
   * How far the service's changes were taken in. connect() reads it from the store, begin() and
   * take() replace it, and hello() sends it along.
   */
  private place: ImPlace | null = null
  private isReady = false
  private isClosed = false
  /**
   * One callback for each request held up in stands(). It takes itself out when it runs.
   */
  private waiting = new Set<() => void>()
  /** The chats that were read while the line was cut, and how far. */
  private readUnheard = new Map<number, number>()
  private stopListening: () => void
  private pulse: ReturnType<typeof setTimeout> | undefined

  constructor(
    private options: LineOptions,
    private signature: Signature,
    private events: MessageLineEvents,
  ) {
    // The store and the tab line get the same name, so tabs that share one also hear each other.
    const name = `messages_${signature.userId}${deviceSuffix()}`
    this.device = new DeviceMessages(name, signature.userId, options.onTrouble)
    this.tabs = openTabLine(name)
    this.stopListening = this.tabs.listen(this.hearTab)
    void this.connect()
  }

  comeBack() {
    if (this.isSilent) this.socket!.connect()
  }

  async revive() {
    const { socket } = this
    if (!socket || this.isSilent) return
    const isAlive = socket.connected && (await this.ping(socket))
    // The ping takes up to 1.5 s. Meanwhile the line may have been disposed of, refused, or
    // replaced by another revive(), whose new socket must not be replaced again.
    if (isAlive || this.isClosed || this.isSilent || socket !== this.socket) return
    // The handlers go first: a socket closed by hand is no longer active, so fallSilent() would
    // take this for a refusal and call onLoggedOut().
    socket.off()
    socket.disconnect()
    this.setReady(false)
    this.open()
  }

  /**
   * Bypasses ask(), which would wait for a cut line and try again for up to 15 s. Any reply
   * counts, whatever its code.
   */
  private ping = (socket: Socket) =>
    socket
      .timeout(PING_MS)
      .emitWithAck('statuses', writeJson({ users: [] }))
      .then(
        () => true,
        () => false,
      )

  dispose() {
    // Set before the disconnect, so that the event it causes reports neither a lost connection nor
    // a logout.
    this.isClosed = true
    this.stopListening()
    this.socket?.disconnect()
    this.device.close()
    this.setReady(false)
  }

  // What is written while the line is cut waits for it, from when it was written: of ten that wait in turn the last
  // one fails with the first. What got lost goes out again under the same id.
  async send(message: ImMessage) {
    // After a refusal the socket has to be started again, or ask() would give up at once with
    // `notLoggedIn`.
    this.comeBack()
    const hasWaited = Math.max(0, Date.now() - message.time)
    // Written 4 s ago, a message waits at most 11 s for the line. Written 20 s ago, it waits 0 s
    // and goes out only over a line that already stands.
    const answer = await this.ask('send', message, ImMessage, Math.max(0, ANSWER_MS - hasWaited))
    if (answer.data && !message.groupId) void this.device.dropUnsent(message.id)
    return answer
  }

  async keep(message: ImMessage) {
    // A failed message keeps the position it had. Any other is put after the last one known here:
    // with `last` at 40 it gets `after` 40, without a place 0.
    const placed = message.status === 'failed' ? message : message.with({ after: this.place?.last ?? 0 })
    const isLeaving = placed.status === 'sending'
    // Stored as failed from the start, so that closing the app before the answer does not leave it
    // as sending for good. The caller still gets it as `sending`.
    await this.device.keep(isLeaving ? placed.with({ status: 'failed' }) : placed)
    if (!isLeaving) this.tabs.tell({ kept: placed.toJson() })
    return placed
  }

  stored = (peer: number, before?: ImMessage) => this.device.page(peer, before)
  storedConversations = () => this.device.conversations()
  unsent = () => this.device.unsent()
  conversation = (peer: number) => this.device.conversation(peer)

  async history(peer: number, before?: ImMessage): Promise<ImAnswer<readonly ImMessage[]>> {
    // A place with a fraction is rounded up: 41.5 asks for what is before 42, so that 41 is not
    // skipped.
    const answer = await this.ask('history', { peer, before: before && Math.ceil(before.place) }, ImHistoryPage)
    if (answer.data) void this.device.keepPage(answer.data)
    return { ...answer, data: answer.data?.messages ?? null }
  }

  async conversations(next: string) {
    const answer = await this.ask('conversations', { next }, ImConversationPage)
    if (answer.data) void this.device.keepConversations(answer.data)
    return answer
  }

  async markRead(peer: number, upTo: number) {
    const answer = await this.ask('read', { peer, up_to: upTo })
    if (answer.code === ImCode.noAnswer) this.readUnheard.set(peer, upTo)
    else this.readUnheard.delete(peer)
    return answer
  }
  private tellWhatWasRead() {
    for (const [peer, upTo] of this.readUnheard) void this.markRead(peer, upTo)
    // Runs before any answer is in, because markRead() awaits. A chat that gets no answer again is
    // therefore put back after the clearing and not lost.
    this.readUnheard.clear()
  }
  recall = ({ id }: ImMessage) => this.ask('recall', { id })
  removeConversation = (peer: number) => this.ask('remove_conversation', { peer })
  pinConversation = (peer: number, isPinned: boolean) => this.ask('pin', { peer, is_pinned: isPinned })

  async removeMessages(peer: number, messages: readonly ImMessage[]): Promise<ImAnswer> {
    const ids = messages.map(({ id }) => id)
    // Messages without a number are unknown to the service. If all are, it is not asked, and they
    // go from the device alone.
    const isKnown = messages.some(({ number }) => number > 0)
    const answer = isKnown ? await this.ask('remove', { peer, ids }) : done
    if (answer.code !== ImCode.done) return answer
    await this.device.remove(ids)
    this.tabs.tell({ removed: ids, peer })
    return answer
  }

  async statuses(users: readonly number[]): Promise<ImAnswer<ReadonlyMap<number, boolean>>> {
    const answer = await this.ask('statuses', { users }, ImStatuses)
    return { ...answer, data: answer.data && toMap(answer.data) }
  }

  join = (group: string) => this.ask('join', { group })
  quit = (group: string) => this.ask('quit', { group })

  private async connect() {
    const [place, known] = await Promise.all([this.device.place(), this.device.conversations()])
    // dispose() may have been called while the store was read; a socket opened now would never be
    // closed.
    if (this.isClosed) return
    this.place = place
    this.events.onUnread(countUnread(known))
    this.open()
  }

  private open() {
    // A function, so that the hello is built when it is asked for, with the place and language of
    // that moment.
    this.socket = openSocket(this.options.url, (give) => give({ hello: writeJson(this.hello()) }))
    this.hear(this.socket)
  }

  private hello = () =>
    ImHello.of({
      user: PREFIX + this.signature.userId,
      token: this.signature.token,
      device: this.options.device,
      language: this.options.language(),
      place: this.place,
    })

  private hear(socket: Socket) {
    const on = <M>(name: string, as: Readable<M>, run: (news: M) => void) =>
      socket.on(name, (text: string) => {
        // Covers both the reading and the callback: neither a broken text nor an error in the app
        // gets out into the socket.
        try {
          run(readNews(text, as, this.options.onTrouble))
        } catch (error) {
          this.options.onTrouble(error)
        }
      })
    on('anew', ImPlace, (place) => this.begin(place))
    on('changes', ImChanges, (changes) => this.take(changes))
    on('message', ImMessage, (message) => this.events.onMessage(message, true))
    on('statuses', ImStatuses, (statuses) => this.events.onStatuses(toMap(statuses)))
    socket.io.on('ping', this.feelPulse)
    socket.on('ready', () => {
      this.feelPulse()
      this.setReady(true)
      this.tellWhatWasRead()
    })
    socket.on('disconnect', this.fallSilent)
    socket.on('connect_error', this.fallSilent)
  }

  // The socket itself waits for 13 s.
  private feelPulse = () => {
    // Each ping puts the check off. One that comes after 5 s has 1 s to spare; without it, a dead
    // line is replaced after about 7.5 s, ping included.
    clearTimeout(this.pulse)
    this.pulse = setTimeout(() => void this.revive(), PULSE_MS)
  }

  /** The service has ended the line or refused it: one that only broke is tried again. */
  private get isSilent() {
    // Without a socket this compares undefined, so the time before the first open() does not count
    // as refused.
    return this.socket?.active === false
  }

  private fallSilent = () => {
    this.setReady(false)
    if (!this.isSilent || this.isClosed) return
    // Waiting is pointless after a refusal: stands() settles with false and ask() answers
    // `notLoggedIn`. After a mere break they wait on.
    for (const go of [...this.waiting]) go()
    this.events.onLoggedOut()
  }

  private begin(place: ImPlace) {
    this.place = place
    void this.device.begin(place)
    this.events.onMissedTooMuch()
  }

  private take(changes: ImChanges) {
    this.place = ImPlace.of(changes)
    void this.device.apply(changes)
    if (changes.removals.length > 0) this.events.onRemoved(changes.removals)
    // Only numbers above `since` count as new: with `since` at 40, message 41 does and a changed
    // message 38 does not.
    for (const message of changes.messages) this.events.onMessage(message, message.number > changes.since)
    if (changes.conversations.length > 0) this.events.onConversations(changes.conversations)
    this.events.onUnread(changes.unread)
  }

  private hearTab = (words: TabWords) => {
    if ('kept' in words) this.events.onMessage(ImMessage.fromJson(words.kept), false)
    else this.events.onRemoved([ImRemoval.of({ peer: words.peer, ids: words.removed })])
  }

  private setReady(isReady: boolean) {
    if (!isReady) clearTimeout(this.pulse)
    if (this.isReady !== isReady && !this.isClosed) this.events.onConnected(isReady)
    // Must be set before the callbacks run, since each settles its request with this value.
    this.isReady = isReady
    if (isReady || this.isClosed) for (const go of [...this.waiting]) go()
  }

  /** Whether the line stands before the time is over. */
  private stands(ms: number): Promise<boolean> {
    if (this.isReady || this.isClosed || this.isSilent) return Promise.resolve(this.isReady)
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
    const end = Date.now() + ANSWER_MS
    // A request whose answer got lost is sent again once the line is back, so the service may get
    // it twice. All rounds share the one end time.
    while (await this.stands(Math.min(patience, end - Date.now()))) {
      const text = await this.socket!.timeout(Math.max(end - Date.now(), 1))
        .emitWithAck(name, writeJson(body))
        .catch(() => null)
      if (text !== null) return readAnswer(text, as, this.options.onTrouble)
      if (Date.now() >= end) break // else the line was cut before the answer came
    }
    return nothing(this.isSilent ? ImCode.notLoggedIn : ImCode.noAnswer)
  }
}

/**
 * With 3 online and 5 offline, the map holds 3 as true and 5 as false. Users in neither list are
 * absent.
 */
const toMap = ({ online, offline }: ImStatuses): ReadonlyMap<number, boolean> =>
  new Map([...online.map((id) => [id, true] as const), ...offline.map((id) => [id, false] as const)])

/**
 * Unread counts of 3, 2 and, for the interactions account, 4 add up to 9, which gives 5 for chats
 * and 4 for interactions.
 */
function countUnread(known: readonly ImConversation[]): ImUnread {
  const interactions = known.find(({ peer }) => peer === ServiceAccount.interactions)?.unread ?? 0
  return ImUnread.of({ chats: known.reduce((sum, { unread }) => sum + unread, 0) - interactions, interactions })
}
