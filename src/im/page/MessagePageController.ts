import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { routeUserId } from '../../core/routeIdArgument'
import { find } from '../../core/services'
import type { SendGiftInfo } from '../../models/gift'
import { ElementType, HISTORY_PAGE, type ImConversation, type ImMessage, type ImRemoval } from '../../models/im'
import { UserInfoModel } from '../../models/user'
import { ApiResponse } from '../../net/ApiResponse'
import { PagedListController } from '../../ui/list/PagedListController'
import { showToast } from '../../ui/toast'
import type { ImMessageListener } from '../ImMessageHub'
import { noteInteraction } from '../notificationAlert'
import { mergeMessages } from './mergeMessages'
import { type MessageRow, toRows } from './toRows'

export type MessageSendStatus = 'sending' | 'sent' | 'read' | 'failed'

/** The messages with one person, or from one of the accounts that speak for the app. All message pages stand on it. */
export class MessagePageController extends Controller implements ImMessageListener {
  readonly elementTypes = Object.values(ElementType)
  protected readonly service = find('ImConversationService')
  private readonly user = find('UserStore')
  readonly peer = routeUserId(this.page) ?? 0
  readonly peerUser = computed(() => this.user.cachedUserInfo(this.peer))

  /** The oldest first. Whatever comes goes through `take`. */
  readonly messages = reactive<readonly ImMessage[]>([])
  private lastRows: readonly MessageRow[] = []
  readonly rows = computed(() => (this.lastRows = toRows(this.messages.value, this.lastRows)))
  /** Puts words into the row to write in; null: the page has none. */
  rewrite: ((text: string) => void) | null = null
  /** Plays the effect of a gift again; null: the page has none. */
  playGift: ((gift: SendGiftInfo) => void) | null = null
  /** What the service keeps about the two: how far the other has read. */
  readonly conversation = reactive<ImConversation | null>(null)
  /** Brings older messages; what it has loaded stands in `messages`. */
  readonly older = this.own(new PagedListController((before: ImMessage | null) => this.loadOlder(before)))

  constructor(readonly page: Layer) {
    super()
    const { arguments: known } = page
    if (known instanceof UserInfoModel && !this.peerUser.peek()) this.user.cache(known)
    this.own(find('ImMessageHub').register(this))
    this.take(this.service.leavingTo(this.peer))
    void this.showStored()
    void this.older.loadMore()
    void this.service.markRead(this.peer)
  }

  /** The one way into the list. */
  protected take(messages: readonly ImMessage[]) {
    this.messages.value = mergeMessages(this.messages.peek(), messages, this.user.userId)
  }

  // A chat opens at once, also without a network.
  private async showStored() {
    const [messages, conversation] = await Promise.all([
      this.service.storedPage(this.peer),
      this.service.storedConversation(this.peer),
    ])
    if (this.isClosed) return
    this.take(messages)
    this.conversation.value ??= conversation
  }

  private async loadOlder(before: ImMessage | null) {
    const answer = await this.service.historyPage(this.peer, before ?? undefined)
    const messages = answer.data ?? (await this.service.storedPage(this.peer, before ?? undefined))
    if (!this.isClosed) this.take(messages)
    // Without a network the device's copy leads on, as far as it goes.
    if (!answer.data && messages.length === 0) return answer.map(() => ({ items: [], next: null }))
    const next = messages.length < HISTORY_PAGE ? null : messages.at(-1)!
    return ApiResponse.success({ items: messages, next })
  }

  private isOurs = (message: ImMessage) => !message.groupId && message.peerOf(this.user.userId) === this.peer

  onNewMessage(message: ImMessage) {
    if (!this.isOurs(message)) return
    this.take([message])
    if (message.sender === this.peer) void this.service.markRead(this.peer)
  }

  onMessageModified(message: ImMessage) {
    if (this.isOurs(message)) this.take([message])
  }

  onConversations(changed: readonly ImConversation[]) {
    this.conversation.value = changed.find(({ peer }) => peer === this.peer) ?? this.conversation.peek()
  }

  onRemoved(removals: readonly ImRemoval[]) {
    for (const { peer, ids, upTo } of removals) {
      if (peer !== this.peer) continue
      this.messages.value = this.messages.peek().filter(({ id, place }) => !ids.includes(id) && place > upTo + 0.5)
    }
  }

  onAnew() {
    void this.older.refresh()
  }

  statusOf({ status, number }: ImMessage): MessageSendStatus {
    if (status === 'sending' || status === 'failed') return status
    return number > 0 && number <= (this.conversation.value?.peerReadTo ?? 0) ? 'read' : 'sent'
  }

  async send(message: ImMessage): Promise<boolean> {
    noteInteraction()
    const answer = await this.service.sendMessage(message, this.preSendCheck)
    if (answer?.message && !this.isClosed) showToast(answer.message)
    return answer?.isSuccess ?? false
  }

  /** Gives the message as it may go out; null: it may not. */
  protected preSendCheck = async (message: ImMessage): Promise<ImMessage | null> => message
}
