/*
 * Holds the state and the actions of a chat with one person, on top of what
 * `MessagePageController` does for messages. Profile and intimacy are loaded on opening and
 * renewed later, and the views read them as reactive values. Text, voices and sound card likes all
 * go out through the inherited `send` or the helpers for media. Sheets and panels are opened from
 * here, after the input bar is closed. What is handed to `own` ends with the page, and steps that
 * wait check `isClosed` before they go on.
 */
import { fetchUserDetail } from '../../account/accountApi'
import { SoundCardLike } from '../../account/profile/SoundCardLike'
import { SoundCardPlayer } from '../../account/profile/SoundCardPlayer'
import { isFirstForAccount } from '../../core/isFirstForAccount'
import type { Layer } from '../../core/layers'
import { computed, effect, reactive } from '../../core/reactive'
import { serverRecord } from '../../core/serverValue'
import { find } from '../../core/services'
import { trackEvent, trackFirstChat } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { whenTrue } from '../../core/whenTrue'
import { privateGiftPanel } from '../../gift/GiftPanelHost'
import type { SendGiftInfo } from '../../models/gift'
import type { ImMessage } from '../../models/im'
import type { RoomInfo } from '../../models/room'
import type { IntimacyModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { applyForRelation } from '../../relation/apply/applyForRelation'
import { fetchIntimacyLevelDetail } from '../../relation/intimacy/intimacyApi'
import { showIntimacyChatSheet } from '../../relation/intimacy/showIntimacyChatSheet'
import { showRelationNookSheet } from '../../relation/nook/showRelationNookSheet'
import { showPersonOptions } from '../../relation/showPersonOptions'
import { InputBarController } from '../../ui/input/bar/InputBarController'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { dataOf } from '../kinds/dataOf'
import { levelIn } from '../kinds/levelIn'
import { isReminder } from '../kinds/tipItem'
import { MessageVoices } from '../media/MessageVoices'
import { showNotificationAlertAfterInteraction } from '../notificationAlert'
import { MessagePageController } from '../page/MessagePageController'
import { MAX_MESSAGE_LENGTH, writeMessage } from '../writeMessage'
import { checkMaySend } from './checkMaySend'
import { keepDraft } from './keepDraft'
import { sendVoiceMessage } from './sendMedia'
import { VoiceInput } from './VoiceInput'

/** Links may open the gifts or the intimacy sheet with the chat: `/chatDetails?id=5&operation=2`. */
const OPEN_GIFTS = '2'
const OPEN_INTIMACY = '3'
/** After this time the page has slid in. */
const PAGE_OPEN_MS = 400

/** The chat with one person: messages, voices, gifts and how close the two are. */
export class ChatPageController extends MessagePageController {
  /**
   * Fields are set in the order they are written, after the base constructor and before the rest
   * of this one. That is why the constructor below can already call `loadPeer` and `runOperation`,
   * which are fields too.
   */
  readonly scene = this.page.parameters.scene ?? null
  readonly bar = this.own(
    new InputBarController<'more'>(this.page, {
      maxLength: MAX_MESSAGE_LENGTH,
      // Wrapped in a function because `sendText` is set further down: read directly, it would
      // still be undefined here.
      onSend: (text) => void this.sendText(text),
      isKept: true,
    }),
  )
  readonly voice = this.own(new VoiceInput((file, seconds) => void sendVoiceMessage(this, file, seconds)))
  override readonly voices = this.own(new MessageVoices(this.messages))
  readonly gifts = this.own(privateGiftPanel(this.page, this.peer, { pageName: '聊天页面', topUpScene: '私聊' }))
  /** How close the two are; null while that is not known. */
  readonly intimacy = serverRecord<IntimacyModel>()
  /** Why how close they are is not known, and who the other is. */
  readonly intimacyFailure = reactive<ApiResponse<unknown> | null>(null)
  /**
   * Set only while nobody is known; the profile card then shows it and offers to load again.
   */
  readonly peerFailure = reactive<ApiResponse<unknown> | null>(null)
  /** The voice room that the other is in. */
  readonly room = reactive<RoomInfo | null>(null)
  /**
   * The card is computed from the profile, so the player can exist before that is loaded and
   * follows it when it changes.
   */
  readonly soundPlayer = this.own(new SoundCardPlayer(computed(() => this.peerUser.value?.soundCard ?? null)))
  readonly soundLike = new SoundCardLike(this.peer, (message) => this.send(message))
  /**
   * False also while the status has not been heard of yet.
   */
  readonly isOnline = computed(() => find('ImManager').userStatuses.value.get(this.peer) ?? false)

  constructor(page: Layer) {
    super(page)
    trackEvent('private_chat_page', { enter_type: this.scene })
    this.own(keepDraft(this.bar, this.peer))
    void this.loadPeer()
    void this.loadIntimacy()
    void find('ImManager').getUserStatus([this.peer])
    // A change of status loads the whole profile again, because the room of the other comes with
    // it.
    this.own(find('ImManager').onStatusChange(this.peer, this.loadPeer.renew))
    // Given to `own` as a function, this runs when the chat closes, not now.
    this.own(() => void showNotificationAlertAfterInteraction('privateChat'))
    this.own(whenTrue(page.isSeen, () => this.replayUnreadGift()))
    this.runOperation(page.parameters)
    // A link to this chat while it is already open makes no new controller, so its operation comes
    // in this way.
    page.onAskedAgain = this.runOperation
  }

  private runOperation = ({ operation }: Layer['parameters']) => {
    // A later call makes `fresh` false. Of two links within 400 ms only the second opens
    // something, instead of two sheets on top of each other. An operation other than the two known
    // ones does nothing.
    const fresh = this.latest('operation')
    this.later(PAGE_OPEN_MS, () => {
      if (!fresh()) return
      if (operation === OPEN_GIFTS) this.openGiftPanel()
      if (operation === OPEN_INTIMACY) void this.openChatIntimacySheet()
    })
  }

  readonly loadPeer = this.own(
    upToDate(() => fetchUserDetail(this.peer, { includeRoom: true, includeSoundCard: true }), {
      show: (answer) => {
        // Goes by `peerUser`, not by the answer: if a renewal fails while the other is already
        // known, no failure is shown.
        const { value: peer } = this.peerUser
        this.peerFailure.value = peer ? null : answer
        this.room.value = peer?.roomInfo ?? null
      },
    }),
  )

  /**
   * Loaded again whenever `relations` are reported as changed. As with the profile, a failure is
   * kept only while there is no intimacy to show.
   */
  private readonly loadIntimacy = this.own(
    upToDate(() => fetchIntimacyLevelDetail(this.peer), {
      show: (answer) => {
        this.intimacy.take(answer)
        this.intimacyFailure.value = this.intimacy.peek() ? null : answer
      },
      on: ['relations'],
    }),
  )

  /**
   * Asks the server only if nothing is known yet. The result is still null if that fails, so
   * callers have to allow for it.
   */
  private async knownIntimacy() {
    if (!this.intimacy.peek()) await this.loadIntimacy()
    return this.intimacy.peek()
  }

  /** The chat is open already. `position` is where the gifts are opened from. */
  private readonly intimacyActions = (position = '亲密等级') => ({
    openChat() {},
    openGifts: () => this.openGiftPanel(position),
  })
  override openNook = (unionId: string) =>
    void showRelationNookSheet(unionId, this.peer, '私聊页面', () => this.intimacyActions('私聊页面'))

  openChatIntimacySheet = async () => {
    trackEvent('relation_level_icon_click')
    this.bar.close()
    await showIntimacyChatSheet({ userId: this.peer }, { actions: this.intimacyActions(), openNook: this.openNook })
    // What is done in the sheet may change the level, so it is loaded again afterwards, unless the
    // chat has gone in the meantime.
    if (!this.isClosed) void this.loadIntimacy()
  }

  /** Opens the nook of the two, or lets the person apply for a relation. */
  openRelation = async (position: string) => {
    trackEvent('private_chat_function_click', { click_content: '关系', display_position: position })
    this.bar.close()
    // A quick tap comes before both are known. Without waiting, it would offer a relation to the person's own CP.
    if (!this.peerUser.peek() || !this.intimacy.peek())
      await showLoading(() => Promise.all([this.peerUser.peek() ?? this.loadPeer(), this.knownIntimacy()]), this)
    // The page may have been closed during the wait; a sheet must not open over whatever came
    // after it.
    if (this.isClosed) return
    const unionId = this.intimacy.peek()?.relationUnionId
    if (unionId) return this.openNook(unionId)
    // Still missing if loading failed, and an application needs the whole person, not just the id.
    const peer = this.peerUser.peek()
    if (!peer) return showToast(tr('请求错误'))
    await applyForRelation(peer, this.intimacyActions(), '私聊亲密等级')
  }

  /**
   * Works before the profile is there too: the id alone is enough to open the options.
   */
  openOptions = () => showPersonOptions(this.peerUser.peek() ?? { userId: this.peer })

  /** Shows the hold-to-talk button in place of the text. */
  showVoiceInput = () => {
    this.bar.close()
    this.voice.state.value = 'ready'
  }
  /**
   * `idle` comes first, since the hold-to-talk button stands in place of the text until then.
   */
  showTextInput = () => {
    this.voice.state.value = 'idle'
    this.bar.openKeyboard()
  }
  toggleMore = () => {
    this.voice.state.value = 'idle'
    this.bar.toggle('more')
  }

  /**
   * Passed as a function, so the messages are those at the time it is called. The level is behind
   * a further function and is fetched only if the check asks for it.
   */
  protected override preSendCheck = checkMaySend(() => ({
    scene: this.scene,
    messages: this.messages.peek(),
    findLevel: async () => (await this.knownIntimacy())?.intimacyLevel ?? null,
  }))

  sendText = (text: string) => {
    // Noted before sending, so it counts the attempt, whatever becomes of the message.
    noteFirstChat()
    return this.send(writeMessage(this.peer, { data: text }))
  }

  /** `position` says where it was tapped, for statistics. */
  openGiftPanel = (position = '私聊') => {
    trackEvent('private_chat_function_click', { click_content: '送礼物', display_position: position })
    this.bar.close()
    this.gifts.open(position)
  }

  override playGift = ({ gift }: SendGiftInfo) => void this.gifts.effectPlayer.playGift(gift.animId, { isNext: true })

  override onNewMessage(message: ImMessage) {
    super.onNewMessage(message)
    // Messages of other chats arrive here as well. The base class gets them all; what follows is
    // only for this one.
    if (!this.isOfThisPage(message)) return
    const gift = this.giftFromPeer(message)
    // A gift that comes while the chat is covered is left to `replayUnreadGift`.
    if (gift && this.page.isSeen.peek()) void this.gifts.effectPlayer.playGift(gift.animId)
    if (isReminder(message)) trackEvent('chat_content_notice')
    const intimacyLevel = levelIn(message)
    // The message itself carries the new level, so the badge changes without another request.
    if (intimacyLevel !== null) this.intimacy.change({ intimacyLevel })
  }

  /**
   * Yields nothing for the person's own gifts, for messages of a group and for those that are not
   * gifts.
   */
  private giftFromPeer = (message: ImMessage) =>
    message.sender === this.peer && !message.groupId ? dataOf('give_gift', message)?.gift : null

  /** Plays the effect of the last gift that came while the chat was not seen. */
  private async replayUnreadGift() {
    const before = await this.service.storedConversation(this.peer)
    if (!before?.unread || this.isClosed) return
    const { readTo, last } = before
    // With `readTo` 10 and a last number of 14, messages 11 to 14 count. Number 15, arriving
    // later, is for `onNewMessage`, so its effect does not play twice. Without a last message the
    // upper bound is 0 and nothing counts.
    const isUnread = ({ number }: ImMessage) => number > readTo && number <= (last?.number ?? 0)
    let isPlayed = false
    this.own(
      effect(() => {
        // The unread messages may be loaded only after this, so the effect looks again each time
        // the list changes. `isPlayed` stops it after the first gift found.
        const gift = this.messages.value.filter(isUnread).map(this.giftFromPeer).findLast(Boolean)
        if (!gift || isPlayed) return
        isPlayed = true
        void this.gifts.effectPlayer.playGift(gift.animId)
      }),
    )
  }

  /**
   * Replaces whatever stands in the bar, a begun draft included, and leaves voice input.
   */
  override rewrite = (text: string) => {
    this.bar.text.value = text
    this.showTextInput()
  }
}

/** Reported to advertisers once for each account. */
function noteFirstChat() {
  if (isFirstForAccount('did_first_chat')) trackFirstChat()
}
