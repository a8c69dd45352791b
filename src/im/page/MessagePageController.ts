import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { onChange } from '../../core/onChange'
import { computed, reactive } from '../../core/reactive'
import { routeUserId } from '../../core/routeIdArgument'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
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
import type { PreSendCheck } from '../SendQueue'
import { mergeMessages } from './mergeMessages'
import { type MessageRow, toRows } from './toRows'

type MessageSendStatus = 'sending' | 'sent' | 'read' | 'failed'

/** Loads and sends the messages with one person, or one of the app's accounts. Base class of all message pages. */
export class MessagePageController extends Controller implements ImMessageListener {
  readonly elementTypes = Object.values(ElementType)
  protected readonly service = find('ImConversationService')
  private readonly user = find('UserStore')
  readonly peerUser = computed(() => this.user.cachedUserInfo(this.peer))

  /** The oldest first. Change it through `addMessages` alone. */
  readonly messages = reactive<readonly ImMessage[]>([])
  private lastRows: readonly MessageRow[] = []
  readonly rows = computed(() => (this.lastRows = toRows(this.messages.value, this.lastRows)))
  /** Puts a text into the input bar; null: the page has none. */
  rewrite: ((text: string) => void) | null = null
  /** Plays the effect of a gift again; null: the page has none. */
  playGift: ((gift: SendGiftInfo) => void) | null = null
  /** Opens the nook that two people in a relation share; null: the page has none. */
  openNook: ((unionId: string) => void) | null = null
  /** Plays voices; null: the page has none. */
  voices: MessageVoices | null = null
  /** Tells how far the other has read. */
  readonly conversation = reactive<ImConversation | null>(null)
  /** Loads older messages into `messages`. */
  readonly older = this.own(
    new PagedListController(
      (before: ImMessage | null) => this.loadOlder(before),
      ({ id }) => id,
    ).retryOn('connection'),
  )

  readonly place = new ListPlace()
  /** After too much was missed: messages that may be deleted by now, until the first page is loaded again. */
  private unconfirmed: ReadonlySet<string> = new Set()

  constructor(
    readonly page: Layer,
    readonly peer = routeUserId(page) ?? 0,
  ) {
    super()
    const { arguments: known } = page
    if (known instanceof UserInfoModel) this.user.person(this.peer).showMeanwhile(known)
    this.own(find('ImMessageHub').register(this))
    this.addMessages(this.service.sendingTo(this.peer))
    this.stored = this.showStored()
    void this.older.loadMore()
    this.own(onChange(this.newest, this.markRead.renew))
  }

  /** The number of the newest message from the other. */
  private readonly newest = computed(
    () => this.messages.value.findLast(({ sender, number }) => number > 0 && sender !== this.user.userId)?.number ?? 0,
  )

  // `upToDate` waits while the app is in the background or another page covers this one: nothing is read then.
  private readonly markRead = this.own(
    upToDate(async () => void (await this.service.markRead(this.peer, this.newest.peek()))),
  )

  /** Sorts new or changed messages into the list. */
  protected addMessages(messages: readonly ImMessage[]) {
    this.messages.value = this.withoutDeleted(mergeMessages(this.messages.peek(), messages, this.user.userId))
  }

  /**
   * Of messages that were read from this device, those that the page does not know better. It has heard of all that
   * changed since: one that failed meanwhile would be on its way for ever.
   */
  private newOf(stored: readonly ImMessage[]) {
    const known = new Set(this.messages.peek().map(({ id }) => id))
    return stored.filter(({ id, number }) => number > 0 || !known.has(id))
  }

  // A page that was loaded before a deletion may arrive after it, and would bring the messages back.
  private readonly deletedIds = new Set<string>()
  private deletedUpTo = 0
  private withoutDeleted(messages: readonly ImMessage[]) {
    const isDeleted = ({ id, place, status }: ImMessage) =>
      this.deletedIds.has(id) || (place <= this.deletedUpTo && status !== 'sending')
    return messages.some(isDeleted) ? messages.filter((message) => !isDeleted(message)) : messages
  }

  // What the device has stored shows at once, also without a network.
  private readonly stored: Promise<void>
  private async showStored() {
    const fresh = this.latest('stored')
    const [messages, conversation] = await Promise.all([
      this.service.storedPage(this.peer),
      this.service.storedConversation(this.peer),
    ])
    if (!fresh()) return
    this.addMessages(this.newOf(messages))
    this.conversation.value ??= conversation
  }

  private async loadOlder(before: ImMessage | null) {
    // A link without a user id.
    if (!this.peer) return new ApiResponse<never>({ status: 'error', message: 'Invalid user ID' })
    const { unconfirmed } = this
    const answer = await this.service.historyPage(this.peer, before ?? undefined)
    const next = answer.data?.length === HISTORY_PAGE ? answer.data.at(-1)! : null
    // What could not be sent stands among them.
    const onlyHere = answer.data ? await this.service.onlyHere(this.peer, next?.place ?? 0, before ?? undefined) : []
    if (!before) await this.stored // it also tells how far the other has read
    if (unconfirmed !== this.unconfirmed) return answer.map(() => ({ items: [], next: null })) // begun anew meanwhile
    if (answer.data) {
      if (!before) this.dropUnconfirmed()
      this.addMessages([...answer.data, ...this.newOf(onlyHere)])
      if (!before && answer.data.length > 0 && !this.conversation.peek()) void this.loadConversation()
      return ApiResponse.success({ items: answer.data, next })
    }
    // Without a network, go on with the messages that the device has stored, unless some are missing between.
    const wouldLeaveGap = before ? !(await this.service.isStored(before)) : unconfirmed.size > 0
    const stored = wouldLeaveGap ? [] : await this.service.storedPage(this.peer, before ?? undefined)
    this.addMessages(this.newOf(stored))
    if (stored.length === 0) return answer.map(() => ({ items: [], next: null }))
    return ApiResponse.success({ items: stored, next: stored.at(-1)! })
  }

  // A device that has not loaded the list of chats yet does not have it.
  private async loadConversation() {
    const { data } = await this.service.conversationPage()
    if (!this.isClosed) this.conversation.value ??= data?.conversations.find(({ peer }) => peer === this.peer) ?? null
  }

  private dropUnconfirmed() {
    if (this.unconfirmed.size === 0) return
    this.messages.value = this.messages.peek().filter(({ id }) => !this.unconfirmed.has(id))
    this.unconfirmed = new Set()
  }

  protected isOfThisPage = (message: ImMessage) => !message.groupId && message.peerOf(this.user.userId) === this.peer

  onNewMessage(message: ImMessage) {
    if (this.isOfThisPage(message)) this.addMessages([message])
  }

  onMessageModified(message: ImMessage) {
    if (this.isOfThisPage(message)) this.addMessages([message])
  }

  onConversations(changed: readonly ImConversation[]) {
    this.conversation.value = changed.find(({ peer }) => peer === this.peer) ?? this.conversation.peek()
  }

  onRemoved(removals: readonly ImRemoval[]) {
    for (const { peer, ids, upTo } of removals) {
      if (peer !== this.peer) continue
      for (const id of ids) this.deletedIds.add(id)
      if (upTo > 0) this.deletedUpTo = Math.max(this.deletedUpTo, upTo + 0.5)
    }
    this.messages.value = this.withoutDeleted(this.messages.peek())
  }

  // Messages here may have changed, and more than one page may be missing after them.
  onMissedTooMuch() {
    this.latest('stored')
    const known = this.messages.peek().filter(({ number }) => number > 0)
    this.unconfirmed = new Set(known.map(({ id }) => id))
    void this.older.refresh()
  }

  statusOf({ status, number }: ImMessage): MessageSendStatus {
    if (status === 'sending' || status === 'failed') return status
    return number > 0 && number <= (this.conversation.value?.peerReadTo ?? 0) ? 'read' : 'sent'
  }

  send = async (message: ImMessage): Promise<boolean> =>
    (await this.sendChecked(message, this.preSendCheck))?.isSuccess ?? false

  /** Gives the service's answer; null: the message was not allowed to go. */
  protected sendChecked = async (message: ImMessage, check: PreSendCheck) => {
    noteInteraction()
    this.place.scrollToEnd()
    const answer = await this.service.sendMessage(message, check)
    if (answer?.message && !this.isClosed) showToast(answer.message)
    return answer
  }

  /** Takes a message back for both. A short notice stays in its place. */
  recall = async (message: ImMessage) => {
    const { isSuccess, errorMessage } = await this.service.revokeMessage(message)
    if (!isSuccess) showToast(errorMessage)
  }

  /** Deletes a message for this person only. */
  delete = async (message: ImMessage) => {
    const isSure = await showConfirmDialog('chat_delete_message', {
      title: tr('确认删除?'),
      confirmText: tr('删除'),
      cancelText: tr('取消'),
    })
    if (!isSure) return
    // A message that is still being sent would be back after the next start.
    await this.service.withdraw(message.id)
    const now = this.messages.peek().find(({ id }) => id === message.id) ?? message
    const { isSuccess, errorMessage } = await this.service.deleteMessages(this.peer, [now])
    if (!isSuccess) showToast(errorMessage)
  }

  protected preSendCheck: PreSendCheck = async (message) => message
}
