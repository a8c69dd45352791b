/*
 * Holds the state and actions of the messages tab: the list of chats, a label for each peer, the
 * entry card and the offer of notifications. The list reports whose chats were loaded or changed;
 * these peers are collected in `changed` and their labels, online states and missing profiles are
 * requested, at once for new faces and gathered otherwise. A separate reload renews the profiles
 * of all loaded peers. Answers that may overlap are guarded by `latest`, so that an older one does
 * not overwrite a newer.
 */
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { navigateTo } from '../../core/navigation'
import { ofAccount } from '../../core/ofAccount'
import { retryOnceReachable } from '../../core/reachability'
import { reactive } from '../../core/reactive'
import { isFlagOn } from '../../core/remoteFlags'
import { type ServerValue, serverValue } from '../../core/serverValue'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { type ImConversation, isServiceAccount, ServiceAccount } from '../../models/im'
import type { ApiResponse } from '../../net/ApiResponse'
import { listenLifecycle } from '../../platform/lifecycle'
import { permissions } from '../../platform/permissions'
import { deviceNow, isToday } from '../../platform/serverClock'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { requestPermission } from '../../ui/requestPermission'
import { showToast } from '../../ui/toast'
import { showNotificationAlertIfDue } from '../notificationAlert'
import { ConversationList } from './ConversationList'
import {
  fetchChatEntry,
  fetchConversationLabels,
  fetchUsers,
  type RecommendChatFloat,
  requestBalloonPush,
} from './conversationApi'

const REQUEST_BALLOON_AFTER_MS = 3000
/** What changes within this time is asked for once. */
const TOGETHER_MS = 1000

/** The tab with the list of chats. */
export class MessageTabController extends Controller {
  /**
   * Fields are set from top to bottom, so `labels`, `changed` and `loadChangedSoon` don't exist
   * while the list is being constructed. `onPeers` must not be called before that is over;
   * `showStored` calls it after its first wait.
   */
  readonly conversations = this.own(new ConversationList((peers) => this.onPeers(peers)))
  /**
   * Filled by `labelOf` on first use. A row that asks before the answer is there holds the same
   * value that `loadLabels` fills later, so entries must not be replaced.
   */
  private readonly labels = new Map<number, ServerValue<string>>()
  /** Null: this person has none. */
  readonly chatEntry = reactive<ApiResponse<RecommendChatFloat> | 'loading' | null>(null)
  /** Whether to show the bar that offers notifications. */
  readonly mayAskForNotifications = reactive(false)
  private readonly user = find('UserStore')
  private readonly service = find('ImConversationService')

  constructor() {
    super()
    // Without the flag `chatEntry` stays null, and the tab shows no entry.
    if (isFlagOn('is_switch')) void this.loadChatEntry()
    this.reloadPeopleInfo.freshen()
    this.later(REQUEST_BALLOON_AFTER_MS, () => void requestBalloonPush())
    // The permission can be changed in the system settings while the app is in the background, so
    // it is looked up again on return.
    this.own(listenLifecycle((state) => state === 'resumed' && void this.checkNotificationPermission()))
  }

  onShown = () => {
    trackEvent('ev_message_page')
    void this.checkNotificationPermission()
    void showNotificationAlertIfDue('chatTab')
  }
  onTappedAgain = () => this.reloadPeopleInfo.freshen()

  openSearch = () => {
    trackEvent('search_click', { enter_type: '消息页面' })
    return navigateTo('/search')
  }
  openAddressBook = () => navigateTo('/followFansList')

  openConversation = ({ peer }: ImConversation) => {
    // The target page gets the cached profile, or the bare id if there is none, and has to cope
    // with both.
    const known = { arguments: this.user.cachedUserInfo(peer) ?? peer }
    if (peer === ServiceAccount.system) {
      return navigateTo('/systemNoticeList', { ...known, parameters: { scene: '聊天列表' } })
    }
    if (peer === ServiceAccount.newcomers) return navigateTo('/newcomerList', known)
    const name = peer === ServiceAccount.customerService ? '/customerService' : '/chatDetails'
    return navigateTo(name, { ...known, parameters: { scene: '消息列表' } })
  }

  togglePin = async ({ peer, isPinned }: ImConversation) => {
    const { isSuccess, errorMessage } = await this.service.pinConversation(peer, !isPinned)
    if (!isSuccess) showToast(errorMessage)
  }

  delete = async ({ peer }: ImConversation) => {
    const isSure = await showConfirmDialog('chat_list_delete_alert', {
      title: tr('删除后，将清空该聊天的消息记录'),
      confirmText: tr('删除'),
      cancelText: tr('再想想'),
    })
    // Dismissing the dialog counts as a no. The tab may also have closed while the dialog was
    // open.
    if (!isSure || this.isClosed) return
    // Success removes nothing here. The list drops a chat only up to the place that was deleted,
    // so a message that arrives before this answer keeps its row.
    const { isSuccess, errorMessage } = await this.service.deleteConversation(peer)
    if (!isSuccess) showToast(errorMessage)
  }

  allowNotifications = async () => {
    // Whatever the person answered, the permission is checked afresh, and the bar goes if it was
    // granted.
    await requestPermission('notification')
    await this.checkNotificationPermission()
  }

  closeNotificationTips = () => {
    LocalStore.put('notification_tips_closed_at', deviceNow(), ofAccount())
    this.mayAskForNotifications.value = false
  }

  private async checkNotificationPermission() {
    const fresh = this.latest('notifications')
    const isWorthAsking = await permissions.lacksNotifications()
    // Read after the wait, so that closing the bar during the check still counts. Someone who
    // closed it today has the bar hidden for the rest of the day, even if notifications are still
    // off.
    const wasClosed = isToday(LocalStore.get('notification_tips_closed_at', ofAccount()))
    if (fresh()) this.mayAskForNotifications.value = isWorthAsking && !wasClosed
  }

  loadChatEntry = async () => {
    const fresh = this.latest('chatEntry')
    this.chatEntry.value = 'loading'
    const answer = await fetchChatEntry()
    if (!fresh()) return
    this.chatEntry.value = answer
    // `fresh` is asked again when the retry comes: if the person has tapped to load in the
    // meantime, that newer request stands and this one does nothing.
    if (!answer.isSuccess) this.own(retryOnceReachable(() => fresh() && this.loadChatEntry()))
  }

  /** Their chats were loaded or have changed: each message changes one, and so does reading it. */
  private onPeers(peers: readonly number[]) {
    for (const peer of peers) if (!isServiceAccount(peer)) this.changed.add(peer)
    // One peer without a loaded label is enough to load everything collected at once, so a new row
    // doesn't wait for its label. If all are known, three messages within 1000 ms lead to one
    // request. A gathered run that finds the set already emptied asks for nothing.
    if ([...this.changed].some((peer) => this.labelOf(peer).isUntouched)) this.loadChanged()
    else this.loadChangedSoon()
  }
  private readonly changed = new Set<number>()
  private loadChanged = () => {
    // The peers are copied before the set is cleared; those that change during the request are
    // collected for the next one.
    void this.loadPeopleInfo([...this.changed])
    this.changed.clear()
  }
  private readonly loadChangedSoon = this.gathered(TOGETHER_MS, this.loadChanged)

  /** Loads their labels, whether they are online, and the profiles of those who were not seen yet, or of all. */
  private async loadPeopleInfo(peers: readonly number[], which: 'strangers' | 'all' = 'strangers') {
    const people = peers.filter((peer) => !isServiceAccount(peer))
    if (people.length === 0) return
    void find('ImManager').getUserStatus(people)
    // In the usual case cached profiles are skipped, while labels and online states are requested
    // for everybody given.
    const isDue = (peer: number) => which === 'all' || !this.user.cachedUserInfo(peer)
    await Promise.all([this.loadLabels(people), this.loadProfiles(people.filter(isDue))])
  }

  /**
   * Reads the loaded peers anew at each run, and with 'all' also renews cached profiles, which is
   * how a changed name gets in.
   */
  private readonly reloadPeopleInfo = this.own(
    upToDate(
      () =>
        this.loadPeopleInfo(
          this.conversations.loadedItems.peek().map(({ peer }) => peer),
          'all',
        ),
      { on: ['relations'] },
    ),
  )

  private async loadProfiles(people: readonly number[]) {
    if (people.length > 0) await fetchUsers(people)
  }

  private async loadLabels(people: readonly number[]) {
    const answer = await fetchConversationLabels(people)
    // Every peer asked for gets a value, an empty one if a successful answer doesn't name them.
    // That is what clears the label of a relation that has ended.
    for (const peer of people) this.labelOf(peer).take(answer.map((labels) => labels.get(peer) ?? ''))
  }

  /** A word for what somebody is to the person, such as a kind of relation. Most have none. */
  labelOf(peer: number): ServerValue<string> {
    const label = this.labels.get(peer) ?? serverValue('')
    this.labels.set(peer, label)
    return label
  }
}
