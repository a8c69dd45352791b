import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { onChange } from '../../core/onChange'
import { computed, reactive } from '../../core/reactive'
import { routeUserId } from '../../core/routeIdArgument'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { onChanged, upToDate } from '../../core/upToDate'
import type { SendGiftInfo } from '../../models/gift'
import { ElementType, HISTORY_PAGE, type ImConversation, type ImMessage, type ImRemoval } from '../../models/im'
import { UserInfoModel } from '../../models/user'
import { ApiResponse } from '../../net/ApiResponse'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { ListPlace } from '../../ui/list/ListPlace'
import { PagedListController } from '../../ui/list/PagedListController'
import { showToast } from '../../ui/toast'
import type { ImMessageListener } from '../ImMessageHub'
import type { MessageVoices } from '../media/MessageVoices'
import { noteInteraction } from '../notificationAlert'
import type { Check } from '../Outgoing'
import { mergeMessages } from './mergeMessages'
import { type MessageRow, toRows } from './toRows'

export type MessageSendStatus = 'sending' | 'sent' | 'read' | 'failed'

/** The messages with one person, or from one of the accounts that speak for the app. All message pages stand on it. */
export class MessagePageController extends Controller implements ImMessageListener {
  readonly elementTypes = Object.values(ElementType)
  protected readonly service = find('ImConversationService')
  private readonly user = find('UserStore')
  readonly peerUser = computed(() => this.user.cachedUserInfo(this.peer))

  /** The oldest first. Whatever comes goes through `take`. */
  readonly messages = reactive<readonly ImMessage[]>([])
  private lastRows: readonly MessageRow[] = []
  readonly rows = computed(() => (this.lastRows = toRows(this.messages.value, this.lastRows)))
  /** Puts words into the row to write in; null: the page has none. */
  rewrite: ((text: string) => void) | null = null
  /** Plays the effect of a gift again; null: the page has none. */
  playGift: ((gift: SendGiftInfo) => void) | null = null
  /** Opens what two bound people share; null: the page has no such thing. */
  openNook: ((unionId: string) => void) | null = null
  /** Plays voices; null: the page has none. */
  voices: MessageVoices | null = null
  /** What the service keeps about the two: how far the other has read. */
  readonly conversation = reactive<ImConversation | null>(null)
  /** Brings older messages; what it has loaded stands in `messages`. */
  readonly older = this.own(new PagedListController((before: ImMessage | null) => this.loadOlder(before)))

  readonly place = new ListPlace()
  /** Messages of a list that has begun anew, until its first page tells which of them still hold. */
  private doubtful: ReadonlySet<string> = new Set()

  constructor(
    readonly page: Layer,
    readonly peer = routeUserId(page) ?? 0,
  ) {
    super()
    const { arguments: known } = page
    if (known instanceof UserInfoModel && !this.peerUser.peek()) this.user.cache(known)
    this.own(find('ImMessageHub').register(this))
    this.take(this.service.leavingTo(this.peer))
    this.stored = this.showStored()
    void this.older.loadMore()
    this.own(onChange(this.newest, this.markRead.renew))
    // What failed for want of a line is asked for again by itself.
    this.own(onChanged('line', () => void (this.older.end.peek().at === 'failed' && this.older.loadMore())))
  }

  /** The last that stands here of what the person did not write, by its number. */
  private readonly newest = computed(
    () => this.messages.value.findLast(({ sender, number }) => number > 0 && sender !== this.user.userId)?.number ?? 0,
  )

  // What comes while the app lies in the background, or another page over this one, is not read yet.
  private readonly markRead = this.own(
    upToDate(async () => void (await this.service.markRead(this.peer, this.newest.peek()))),
  )

  /** The one way into the list. */
  protected take(messages: readonly ImMessage[]) {
    this.messages.value = this.withoutGone(mergeMessages(this.messages.peek(), messages, this.user.userId))
  }

  // What was read before it was deleted comes too late, and would bring it back.
  private readonly gone = new Set<string>()
  private goneUpTo = 0
  private withoutGone(messages: readonly ImMessage[]) {
    const isGone = ({ id, place, status }: ImMessage) =>
      this.gone.has(id) || (place <= this.goneUpTo && status !== 'sending')
    return messages.some(isGone) ? messages.filter((message) => !isGone(message)) : messages
  }

  // A chat opens at once, also without a network.
  private readonly stored: Promise<void>
  private async showStored() {
    const fresh = this.latest('stored')
    const [messages, conversation] = await Promise.all([
      this.service.storedPage(this.peer),
      this.service.storedConversation(this.peer),
    ])
    if (!fresh()) return
    this.take(messages)
    this.conversation.value ??= conversation
  }

  private async loadOlder(before: ImMessage | null) {
    // A link that names nobody.
    if (!this.peer) return new ApiResponse<never>({ status: 'error', message: 'Invalid user ID' })
    const { doubtful } = this
    const answer = await this.service.historyPage(this.peer, before ?? undefined)
    if (!before) await this.stored // with it comes how far the other has read
    if (doubtful !== this.doubtful) return answer.map(() => ({ items: [], next: null })) // of the list before
    if (answer.data) {
      if (!before) this.dropDoubtful()
      this.take(answer.data)
      if (!before && answer.data.length > 0 && !this.conversation.peek()) void this.meetConversation()
      const next = answer.data.length < HISTORY_PAGE ? null : answer.data.at(-1)!
      return ApiResponse.success({ items: answer.data, next })
    }
    if (!before && doubtful.size > 0) return answer.map(() => ({ items: [], next: null }))
    // Without a network the device's copy leads on, as far as it goes.
    const stored = await this.service.storedPage(this.peer, before ?? undefined)
    this.take(stored)
    if (stored.length === 0) return answer.map(() => ({ items: [], next: null }))
    return ApiResponse.success({ items: stored, next: stored.at(-1)! })
  }

  // On a device that has not seen the list of chats yet.
  private async meetConversation() {
    const { data } = await this.service.conversationPage()
    if (!this.isClosed) this.conversation.value ??= data?.conversations.find(({ peer }) => peer === this.peer) ?? null
  }

  private dropDoubtful() {
    if (this.doubtful.size === 0) return
    this.messages.value = this.messages.peek().filter(({ id }) => !this.doubtful.has(id))
    this.doubtful = new Set()
  }

  protected isOurs = (message: ImMessage) => !message.groupId && message.peerOf(this.user.userId) === this.peer

  onNewMessage(message: ImMessage) {
    if (this.isOurs(message)) this.take([message])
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
      for (const id of ids) this.gone.add(id)
      if (upTo > 0) this.goneUpTo = Math.max(this.goneUpTo, upTo + 0.5)
    }
    this.messages.value = this.withoutGone(this.messages.peek())
  }

  // What stands here may have changed, and between it and the newest may be more than one page.
  onAnew() {
    this.latest('stored')
    const known = this.messages.peek().filter(({ number }) => number > 0)
    this.doubtful = new Set(known.map(({ id }) => id))
    void this.older.refresh()
  }

  statusOf({ status, number }: ImMessage): MessageSendStatus {
    if (status === 'sending' || status === 'failed') return status
    return number > 0 && number <= (this.conversation.value?.peerReadTo ?? 0) ? 'read' : 'sent'
  }

  async send(message: ImMessage): Promise<boolean> {
    noteInteraction()
    this.place.toEnd()
    const answer = await this.service.sendMessage(message, this.preSendCheck)
    if (answer?.message && !this.isClosed) showToast(answer.message)
    return answer?.isSuccess ?? false
  }

  /** It leaves a line on both sides. */
  recall = async (message: ImMessage) => {
    const { failure } = await this.service.revokeMessage(message)
    if (failure) showToast(failure.message)
  }

  /** On this side alone. */
  delete = async (message: ImMessage) => {
    const isSure = await showConfirmDialog('chat_delete_message', {
      title: tr('确认删除?'),
      confirmText: tr('删除'),
      cancelText: tr('取消'),
    })
    if (!isSure) return
    // What is still on its way would be back after the next start.
    await this.service.allLeft(this.peer)
    const now = this.messages.peek().find(({ id }) => id === message.id) ?? message
    const { failure } = await this.service.deleteMessages(this.peer, [now])
    if (failure) showToast(failure.message)
  }

  /** Gives the message as it may go out; null: it may not. */
  protected preSendCheck: Check = async (message) => message
}
