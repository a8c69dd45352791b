import { Controller } from '../core/Controller'
import { logError } from '../core/log'
import { onChange } from '../core/onChange'
import { recoveryCount } from '../core/reachability'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { tr } from '../core/translations'
import type { Session } from '../core/UserStore'
import { ImCode, type ImMessage, ImRemoval, type ImUnread } from '../models/im'
import { ApiResponse } from '../net/ApiResponse'
import type { ImAnswer, MessageConnection } from '../platform/messages/MessageService'
import { serverNow } from '../platform/serverClock'
import { uploadContent } from './media/uploadContent'
import { pushFor } from './pushFor'
import { type MessageTransport, type PreSendCheck, SendQueue } from './SendQueue'

/** Reads, sends and deletes messages and conversations of whoever is signed in. Answers are `ApiResponse`s. */
export class ImConversationService extends Controller {
  /** Unread messages of all chats. Interactions with moments are counted apart. */
  readonly totalUnread = reactive(0)
  readonly interactNoticeUnread = reactive(0)
  private current: { session: Session | null; queue: SendQueue } | null = null

  constructor(
    private im = find('ImManager'),
    private hub = find('ImMessageHub'),
  ) {
    super()
    this.own(hub.register({ onUnread: this.countUnread, onRemoved: this.forgetUnsent }))
    const tryAgain = () => {
      if (im.isConnected.peek()) this.queue.sendUnanswered()
    }
    // The connection may stand before the server answers whether a message may go, or takes its photo.
    for (const news of [im.isConnected, recoveryCount]) this.own(onChange<unknown>(news, tryAgain))
  }

  /** Each login has a queue of its own: nothing that one account was sending goes out from the next. */
  private get queue(): SendQueue {
    const { session } = find('UserStore')
    if (this.current?.session !== session) this.current = { session, queue: new SendQueue(this.transport) }
    return this.current!.queue
  }
  private readonly transport: MessageTransport = {
    connect: (ms) => this.im.waitUntilConnected(ms),
    upload: uploadContent,
    post: (message) =>
      this.ask('Error sending text message', (connection) => connection.send(message, pushFor(message.receiver))),
    keep: (message) => this.im.read(message, (connection) => connection.keep(message)),
  }

  /**
   * Shows a message in its chat at once, wherever that is open, and sends it after those before it. Call it again for a
   * failed one: it arrives once, however often it is tried.
   */
  sendMessage = (message: ImMessage, check: PreSendCheck = async (message) => message) =>
    this.queue.send(message, check)
  /** Messages that are still being sent. */
  allSending = () => this.queue.all()
  sendingTo = (peer: number) => this.queue.to(peer)
  /** Call before a message is deleted: one that has not gone out yet does not any more. */
  withdraw = (id: string) => this.queue.withdraw(id)

  /** Adds a text to a chat that only this device shows. */
  async insertLocalMessage(message: ImMessage) {
    const tip = message.with({ status: 'tip' })
    find('ImMessageHub').dispatchMessage(await this.im.read(tip, (connection) => connection.keep(tip)), false)
  }

  /** Messages that this device has stored, newest first. */
  storedPage = async (peer: number, before?: ImMessage) =>
    (await this.im.read([], (connection) => connection.stored(peer, before))).map(this.asSending)
  /** Those that the service does not have, from the place `from` up to `before`. */
  onlyHere = async (peer: number, from: number, before?: ImMessage) =>
    (await this.im.read([], (connection) => connection.onlyHere(peer, from, before))).map(this.asSending)
  /** What is on its way is stored as failed, in case the app closes. */
  private asSending = (message: ImMessage) => this.allSending().find(({ id }) => id === message.id) ?? message
  /** Which of these messages, by their ids, wait on this device to be sent. */
  unsentAmong = (ids: readonly string[]) => this.im.read(ids, (connection) => connection.unsentAmong(ids))
  isStored = (message: ImMessage) => this.im.read(false, (connection) => connection.isStored(message))
  historyPage = (peer: number, before?: ImMessage) =>
    this.ask('Error getting history message list', (connection) => connection.history(peer, before))

  storedConversations = () => this.im.read([], (connection) => connection.storedConversations())
  /** Messages that could not be sent, in chats that hold nothing newer. */
  async unsent() {
    const unsent = await this.im.read([], (connection) => connection.unsent())
    const isSending = ({ id, receiver }: ImMessage) => this.sendingTo(receiver).some((one) => one.id === id)
    return unsent.filter((message) => !isSending(message))
  }
  storedConversation = (peer: number) => this.im.read(null, (connection) => connection.conversation(peer))
  conversationPage = (next = '') =>
    this.ask('Error getting conversation list', (connection) => connection.conversations(next))

  /** `upTo` is the number of the last message that was seen: what comes at the same moment is still unread. */
  markRead = (peer: number, upTo: number) =>
    this.ask('Error clearing conversation unread count', (connection) => connection.markRead(peer, upTo))
  async deleteMessages(peer: number, messages: readonly ImMessage[]) {
    const answer = await this.ask('Error deleting messages', (connection) => connection.removeMessages(peer, messages))
    // A message that is still being sent arrives all the same: it stays.
    const ids = messages.filter(({ status }) => status !== 'sending').map(({ id }) => id)
    if (answer.isSuccess) this.hub.events.onRemoved([ImRemoval.of({ peer, ids })])
    return answer
  }
  revokeMessage = (message: ImMessage) => this.ask('Error revoking message', (connection) => connection.recall(message))
  async deleteConversation(peer: number) {
    // Messages that are written meanwhile, or still being sent, arrive all the same: they stay.
    const now = serverNow()
    const sending = new Set(this.sendingTo(peer).map(({ id }) => id))
    const answer = await this.ask('Error deleting conversation', (connection) => connection.removeConversation(peer))
    if (answer.isSuccess) await this.deleteUnsent(peer, ({ id, time }) => time < now && !sending.has(id))
    return answer
  }

  // Messages that never reached the service exist on this device alone.
  private async deleteUnsent(peer: number, isDue: (message: ImMessage) => boolean) {
    for (let page = await this.storedPage(peer); page.length > 0; page = await this.storedPage(peer, page.at(-1))) {
      const unsent = page.filter((message) => message.number === 0 && isDue(message))
      if (unsent.length > 0) await this.deleteMessages(peer, unsent)
    }
  }
  pinConversation = (peer: number, isPinned: boolean) =>
    this.ask('Error pinning conversation', (connection) => connection.pinConversation(peer, isPinned))

  joinGroup = (id: string) => this.ask('Error joining group', (connection) => connection.join(id))
  /** Group messages are not stored: only who is in the group now gets them. */
  sendToGroup = (message: ImMessage) => this.ask('Error sending message', (connection) => connection.send(message))
  quitGroup = (id: string) => this.ask('Error quitting group', (connection) => connection.quit(id))

  private forgetUnsent = (removals: readonly ImRemoval[]) => this.queue.forget(removals.flatMap(({ ids }) => ids))

  private countUnread = ({ chats, interactions }: ImUnread) => {
    this.totalUnread.value = chats
    this.interactNoticeUnread.value = interactions
  }

  private async ask<T>(
    errorText: string,
    question: (connection: MessageConnection) => Promise<ImAnswer<T>>,
  ): Promise<ApiResponse<T>> {
    const { code, desc, data } = await this.im.ask(question)
    if (code === ImCode.done) return ApiResponse.success(data, code)
    logError(`${errorText}: ${code} ${desc}`)
    return new ApiResponse({
      status: code !== ImCode.noAnswer ? 'error' : this.im.isConnected.peek() ? 'timeout' : 'networkError',
      code,
      message: refusalText(code, desc),
    })
  }
}

/** What the person reads when the service refuses. Null for other failures: `ApiResponse` has texts for them. */
function refusalText(code: number, desc: string): string | null {
  if (code === ImCode.notLoggedIn) return tr('登录异常')
  return code >= ImCode.refused && code <= 130_000 ? desc || tr('禁止发言') : null
}
