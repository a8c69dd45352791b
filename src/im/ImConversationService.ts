import { Controller } from '../core/Controller'
import { logError } from '../core/log'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { tr } from '../core/translations'
import type { Session } from '../core/UserStore'
import { ImCode, type ImMessage, ImRemoval, type ImUnread } from '../models/im'
import { ApiResponse } from '../net/ApiResponse'
import type { ImAnswer, MessageLine } from '../platform/messages/MessageService'
import { uploadContent } from './media/uploadContent'
import { type Check, Outgoing, type Road } from './Outgoing'

declare module '../core/services' {
  interface Services {
    ImConversationService: ImConversationService
  }
}

/** Conversations and messages of whoever is signed in. Each answer is an `ApiResponse`, as the server's are. */
export class ImConversationService extends Controller {
  /** Of all chats; the interactions are counted apart. */
  readonly totalUnread = reactive(0)
  readonly interactNoticeUnread = reactive(0)
  private sending: { session: Session | null; outgoing: Outgoing } | null = null

  constructor(
    private im = find('ImManager'),
    private hub = find('ImMessageHub'),
  ) {
    super()
    this.own(hub.register({ onUnread: this.countUnread }))
  }

  /** What is on its way. Nothing of one login reaches the next. */
  private get outgoing(): Outgoing {
    const { session } = find('UserStore')
    if (this.sending?.session !== session) this.sending = { session, outgoing: new Outgoing(this.road) }
    return this.sending!.outgoing
  }
  private readonly road: Road = {
    upload: uploadContent,
    post: (message) => this.ask('Error sending text message', (line) => line.send(message)),
    keep: (message) => this.im.read(message, (line) => line.keep(message)),
  }

  /**
   * Shows a message in its chat at once, wherever that is open, and sends it when those before it have left. A failed
   * one goes out again in the same way; it arrives once, however often it is tried.
   */
  sendMessage = (message: ImMessage, check: Check = async (message) => message) => this.outgoing.send(message, check)
  /** All that is still on its way. */
  allLeaving = () => this.outgoing.all()
  /** Those to one person. */
  leavingTo = (peer: number) => this.outgoing.to(peer)
  /** Settles when nothing to that person is on its way. */
  allLeft = (peer: number) => this.outgoing.allLeft(peer)

  /** Puts a line into a chat that only this device sees. */
  async insertLocalMessage(message: ImMessage) {
    const tip = message.with({ status: 'tip' })
    find('ImMessageHub').dispatchMessage(await this.im.read(tip, (line) => line.keep(tip)), false)
  }

  /** What this device knows, newest first. */
  storedPage = (peer: number, before?: ImMessage) => this.im.read([], (line) => line.stored(peer, before))
  historyPage = (peer: number, before?: ImMessage) =>
    this.ask('Error getting history message list', (line) => line.history(peer, before))

  storedConversations = () => this.im.read([], (line) => line.storedConversations())
  /** What could not be sent, in chats where nothing newer stands. */
  async unsent() {
    const unsent = await this.im.read([], (line) => line.unsent())
    const isLeaving = ({ id, receiver }: ImMessage) => this.leavingTo(receiver).some((one) => one.id === id)
    return unsent.filter((message) => !isLeaving(message))
  }
  storedConversation = (peer: number) => this.im.read(null, (line) => line.conversation(peer))
  conversationPage = (next = '') => this.ask('Error getting conversation list', (line) => line.conversations(next))

  /** `upTo` is the number of the last message that was seen: what comes at the same moment is still unread. */
  markRead = (peer: number, upTo: number) =>
    this.ask('Error clearing conversation unread count', (line) => line.markRead(peer, upTo))
  async deleteMessages(peer: number, messages: readonly ImMessage[]) {
    const answer = await this.ask('Error deleting messages', (line) => line.removeMessages(peer, messages))
    // What is on its way arrives all the same.
    const ids = messages.filter(({ status }) => status !== 'sending').map(({ id }) => id)
    if (answer.isSuccess) this.hub.events.onRemoved([ImRemoval.of({ peer, ids })])
    return answer
  }
  revokeMessage = (message: ImMessage) => this.ask('Error revoking message', (line) => line.recall(message))
  async deleteConversation(peer: number) {
    // What is written or still on its way meanwhile arrives all the same.
    const now = Date.now()
    const leaving = new Set(this.leavingTo(peer).map(({ id }) => id))
    const answer = await this.ask('Error deleting conversation', (line) => line.removeConversation(peer))
    if (answer.isSuccess) await this.deleteUnsent(peer, ({ id, time }) => time < now && !leaving.has(id))
    return answer
  }

  // The service knows nothing of what never reached it.
  private async deleteUnsent(peer: number, isMeant: (message: ImMessage) => boolean) {
    for (let page = await this.storedPage(peer); page.length > 0; page = await this.storedPage(peer, page.at(-1))) {
      const unsent = page.filter((message) => message.number === 0 && isMeant(message))
      if (unsent.length > 0) await this.deleteMessages(peer, unsent)
    }
  }
  pinConversation = (peer: number, isPinned: boolean) =>
    this.ask('Error pinning conversation', (line) => line.pinConversation(peer, isPinned))

  joinGroup = (id: string) => this.ask('Error joining group', (line) => line.join(id))
  /** Nothing of it is kept: who is there now hears it. */
  sayInGroup = (message: ImMessage) => this.ask('Error sending message', (line) => line.send(message))
  quitGroup = (id: string) => this.ask('Error quitting group', (line) => line.quit(id))

  private countUnread = ({ chats, interactions }: ImUnread) => {
    this.totalUnread.value = chats
    this.interactNoticeUnread.value = interactions
  }

  private async ask<T>(
    trouble: string,
    question: (line: MessageLine) => Promise<ImAnswer<T>>,
  ): Promise<ApiResponse<T>> {
    const { code, desc, data } = await this.im.ask(question)
    if (code === ImCode.done) return ApiResponse.success(data, code)
    logError(`${trouble}: ${code} ${desc}`)
    return new ApiResponse({
      status: code !== ImCode.noAnswer ? 'error' : this.im.isConnected.peek() ? 'timeout' : 'networkError',
      code,
      message: wordsFor(code, desc),
    })
  }
}

/** What the person reads of a refusal. Null: nobody refused, and the kind of failure has words of its own. */
function wordsFor(code: number, desc: string): string | null {
  if (code === ImCode.notLoggedIn) return tr('登录异常')
  return code >= ImCode.refused && code <= 130_000 ? desc || tr('禁止发言') : null
}
