import { bringPictures } from '../core/assets'
import { Controller } from '../core/Controller'
import { preparePage } from '../core/navigation'
import { computed, reactive } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { fetchAhead, type Load, Slot } from '../core/Slot'
import { find, provide } from '../core/services'
import { trackEvent } from '../core/tracking'
import type { AppText } from '../core/translations'
import { isSeenHere } from '../core/upToDate'
import { prepareBalloonDialog } from '../home/letters/openBalloonDialog'
import { RoomRecommendPopupManager } from '../home/recommend/RoomRecommendPopupManager'
import { FirstChargePopups } from '../wallet/firstCharge/FirstChargePopups'
import { prepareBanners } from './FlyBannerLayer'
import { LaunchDialogQueue } from './LaunchDialogQueue'
import { tabPictures } from './tabPictures'

/** A tab's page. It hears when it comes into view, and when it leaves it. */
export interface TabPage extends Controller {
  onShown?(enterType?: string): void
  onHidden?(): void
  /** A link wants more than to see it, and says what. */
  onOperation?(operation: string): void
}

const TABS = {
  home: { label: '首页', icon: 'assets/images/tab/tab_icon_home', load: () => import('../home/HomePage') },
  moments: { label: '广场', icon: 'assets/images/tab/tab_icon_mmt', load: () => import('../moment/square/SquarePage') },
  party: { label: '派对', icon: 'assets/images/tab/tab_icon_party', load: () => import('../room/party/PartyPage') },
  message: {
    label: '消息',
    icon: 'assets/images/tab/tab_icon_msg',
    load: () => import('../im/conversations/MessageTab'),
  },
  mine: { label: '我的', icon: 'assets/images/tab/tab_icon_mine', load: () => import('../account/mine/MinePage') },
} satisfies Record<string, { label: AppText; icon: string; load: () => Promise<unknown> }>
export type MainPageTab = keyof typeof TABS

/** What the first page itself needs goes first. */
const AHEAD_MS = 1000
const REST_MS = 4000

/** What people open from here, the likeliest first. A tap must not wait for code. */
const nextCode: readonly (() => Promise<void>)[] = [
  prepareBalloonDialog,
  ...Object.values(TABS).map(({ load }) => fetchAhead.bind(null, load)),
  async () => bringPictures(...tabPictures),
  // Faces are everywhere, and each leads there.
  () => preparePage('/personal'),
  () => preparePage('/chatDetails'),
  () => preparePage('/room'),
  prepareBanners,
]

/** The films that gifts play are large: they come before somebody waits for one. */
const fetchEffects = () =>
  import('../gift/effects/GiftManager').then(
    ({ giftManager }) => giftManager().reload(),
    () => {}, // the first gift tries again
  )

/** What was bought at a store and never arrived comes now, and the top-up page finds what is on offer. */
const preparePayments = () =>
  import('../wallet/payment/PaymentService').then(
    ({ findPaymentService }) => void (find('UserStore').session && findPaymentService().loadProducts()),
    () => {}, // who buys something tries again
  )

declare module '../core/services' {
  interface Services {
    MainPage: MainPageController
  }
}

/** The tabs, and which of them is in view. A tab's page is made when it is first looked at, and then stays. */
export class MainPageController extends Controller {
  readonly selected = reactive<MainPageTab>('home')
  /** The one that shines in the bar. It answers a finger before a page is drawn that was never open. */
  readonly lit = reactive<MainPageTab>('home')
  readonly tabs: readonly MainPageTab[] = isFlagOn('is_switch')
    ? ['home', 'party', 'moments', 'message', 'mine']
    : ['home', 'moments', 'message', 'mine']
  readonly roomCalls = isFlagOn('is_switch') ? this.own(new RoomRecommendPopupManager()) : null
  private readonly messages = find('ImConversationService')
  readonly pages = reactive<Partial<Record<MainPageTab, Slot<TabPage, void>>>>({})

  private readonly isSeen = isSeenHere()

  constructor() {
    super()
    this.own(provide('MainPage', this))
    const greetings = this.own(new LaunchDialogQueue())
    this.show('home')
    this.later(0, () => {
      this.own(new FirstChargePopups())
      void greetings.start()
    })
    this.later(AHEAD_MS, () => void this.fetchNextCode())
    this.later(REST_MS, fetchEffects)
    this.later(REST_MS, preparePayments)
  }

  /** Piece by piece: whoever taps in between is answered first. */
  private async fetchNextCode() {
    for (const fetchPiece of nextCode) {
      await fetchPiece()
      await new Promise((rest) => setTimeout(rest, 50))
      if (this.isClosed) return
    }
  }

  labelOf = (tab: MainPageTab) => TABS[tab].label
  /** How many wait there to be read. */
  unreadIn(tab: MainPageTab): number {
    if (tab === 'message') return this.messages.totalUnread.value
    return tab === 'moments' ? this.messages.interactNoticeUnread.value : 0
  }
  iconOf = (tab: MainPageTab) => TABS[tab].icon

  /** A name that is not in the bar changes nothing. `operation` is for the page of that tab. */
  selectTab = (name: string, enterType = '', operation = '') => {
    const tab = this.tabs.find((one) => one === name)
    const before = this.selected.peek()
    if (tab) this.lit.value = tab
    if (tab && tab !== before) {
      this.selected.value = tab
      this.show(tab)
      void this.pages.peek()[before]?.ready.then((page) => page?.onHidden?.())
    }
    if (tab === 'moments') trackEvent('ev_square_page', { enter_type: enterType })
    if (tab && operation) void this.pages.peek()[tab]!.ready.then((page) => page?.onOperation?.(operation))
  }

  /** The page in view is told again when its tab is tapped: it refreshes. */
  tapTab = (tab: MainPageTab) => {
    if (tab === this.selected.peek()) this.show(tab)
    if (this.pages.peek()[tab]) return this.selectTab(tab)
    this.lit.value = tab
    this.later(0, () => this.lit.peek() === tab && this.selectTab(tab))
  }

  private openPage(tab: MainPageTab) {
    const isSeen = computed(() => this.isSeen.value && this.selected.value === tab)
    return this.own(new Slot<TabPage, void>(TABS[tab].load as Load<void, TabPage>, undefined, isSeen))
  }

  private show(tab: MainPageTab) {
    const page = this.pages.peek()[tab] ?? this.openPage(tab)
    this.pages.value = { ...this.pages.peek(), [tab]: page }
    page.greet((it) => this.selected.peek() === tab && it.onShown?.())
  }
}
