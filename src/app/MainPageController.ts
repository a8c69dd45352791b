import { preloadPictures } from '../core/assets'
import { Controller } from '../core/Controller'
import { untilAllIsLoaded } from '../core/lostFiles'
import { preloadPage } from '../core/navigation'
import { computed, reactive } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { type Load, preloadScreen, Slot } from '../core/Slot'
import { find, provide } from '../core/services'
import { trackEvent } from '../core/tracking'
import type { AppText } from '../core/translations'
import { currentVisibility } from '../core/upToDate'
import { whenTrue } from '../core/whenTrue'
import { prepareBalloonDialog } from '../home/letters/openBalloonDialog'
import { RoomRecommendPopupManager } from '../home/recommend/RoomRecommendPopupManager'
import { FirstChargePopups } from '../wallet/firstCharge/FirstChargePopups'
import { preloadFlyBanner } from './FlyBannerLayer'
import { LaunchDialogQueue } from './LaunchDialogQueue'
import { tabPictures } from './tabPictures'

/** The tabs, and which of them is in view. A tab's page is made when it is first opened, and then stays. */
export class MainPageController extends Controller {
  readonly selected = reactive<MainPageTab>('home')
  /** The tab that is highlighted in the bar: as soon as a finger comes down on it, before its page is drawn. */
  readonly highlighted = reactive<MainPageTab>('home')
  readonly tabs = reactive<readonly MainPageTab[]>(['home', 'moments', 'message', 'mine'])
  readonly roomPopups = reactive<RoomRecommendPopupManager | null>(null)
  private readonly messages = find('ImConversationService')
  readonly pages = reactive<Partial<Record<MainPageTab, Slot<TabPage, void>>>>({})

  private readonly isSeen = currentVisibility()
  private stopRelease = () => {}

  constructor() {
    super()
    this.own(provide('MainPage', this))
    const greetings = this.own(new LaunchDialogQueue())
    // Without a network, a first start learns only later that there are rooms.
    const hasRooms = computed(() => isFlagOn('is_switch'))
    this.own(whenTrue(hasRooms, this.addRooms))
    this.show('home')
    this.later(0, () => {
      this.own(new FirstChargePopups())
      void greetings.start()
    })
    this.later(AHEAD_MS, () => void this.preload())
    this.later(REST_MS, preloadGiftEffects)
    this.later(REST_MS, startPayments)
  }

  /** They stay until the next start. */
  private addRooms = () => {
    if (this.roomPopups.peek()) return
    this.tabs.value = ['home', 'party', 'moments', 'message', 'mine']
    this.roomPopups.value = this.own(new RoomRecommendPopupManager())
  }

  /** One after the other, with pauses in which taps are answered. */
  private async preload() {
    for (const load of preloads) {
      await untilAllIsLoaded()
      await load()
      await new Promise((rest) => setTimeout(rest, 50))
      if (this.isClosed) return
    }
  }

  labelOf = (tab: MainPageTab) => TABS[tab].label
  /** How many unread messages the tab shows. */
  unreadIn(tab: MainPageTab): number {
    if (tab === 'message') return this.messages.totalUnread.value
    return tab === 'moments' ? this.messages.interactNoticeUnread.value : 0
  }
  iconOf = (tab: MainPageTab) => TABS[tab].icon

  /** Opens a tab by its name; an unknown name does nothing. `operation` is handed to the page of that tab. */
  selectTab = (name: string, enterType = '', operation = '') => {
    const tab = this.tabs.peek().find((one) => one === name)
    const before = this.selected.peek()
    if (tab) this.highlighted.value = tab
    if (tab && tab !== before) {
      this.selected.value = tab
      this.show(tab)
      void this.pages.peek()[before]?.ready.then((page) => page?.onHidden?.())
    }
    if (tab === 'moments') trackEvent('ev_square_page', { enter_type: enterType })
    if (tab && operation) void this.pages.peek()[tab]!.ready.then((page) => page?.onOperation?.(operation))
  }

  /** A finger comes down on a tab: when it lifts, the page is there. */
  pressTab = (tab: MainPageTab) => {
    this.stopRelease()
    this.highlighted.value = tab
    // A browser holds timers back while it waits what a finger will do. In the second frame the tab shines already.
    requestAnimationFrame(() =>
      requestAnimationFrame(() => !this.isClosed && this.highlighted.peek() === tab && this.pageOf(tab)),
    )
  }

  /** The finger has gone, maybe without a tap. */
  releaseTab = () => {
    this.stopRelease()
    this.stopRelease = this.later(RELEASE_MS, () => {
      this.highlighted.value = this.selected.peek()
    })
  }

  /** A tap on the tab in view refreshes its page. */
  tapTab = (tab: MainPageTab) => {
    this.stopRelease()
    if (tab === this.selected.peek()) {
      this.show(tab)
      void this.pageOf(tab).ready.then((page) => page?.onTappedAgain?.())
    }
    if (this.pages.peek()[tab]) return this.selectTab(tab)
    this.highlighted.value = tab
    this.later(0, () => this.highlighted.peek() === tab && this.selectTab(tab))
  }

  private pageOf(tab: MainPageTab) {
    const known = this.pages.peek()[tab]
    if (known) return known
    // It loads what it shows while the finger is still on its tab.
    const isSeen = computed(() => this.isSeen.value && [this.selected.value, this.highlighted.value].includes(tab))
    const page = this.own(new Slot<TabPage, void>(TABS[tab].load as Load<void, TabPage>, undefined, isSeen))
    this.pages.value = { ...this.pages.peek(), [tab]: page }
    return page
  }

  private show(tab: MainPageTab) {
    this.pageOf(tab).whenReady((it) => this.selected.peek() === tab && it.onShown?.())
  }
}

/** The controller of a tab's page. It may be made, and load what it shows, while a finger is still on its tab. */
interface TabPage extends Controller {
  /** Called when the page comes into view, and when its tab is tapped again. */
  onShown?(): void
  onHidden?(): void
  /** Called when its tab is tapped while it is in view. What `upToDate` loads is new whenever the page is shown. */
  onTappedAgain?(): void
  /** Called when a link names something to do on this page. */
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

/** Loading ahead waits this long: what the first page itself needs goes first. */
const AHEAD_MS = 1000
const REST_MS = 4000
/** A tap is told a little later than that the finger has lifted. */
const RELEASE_MS = 100

/** Loads ahead what people open from here, the likeliest first, so that no tap waits for code. */
const preloads: readonly (() => Promise<void>)[] = [
  prepareBalloonDialog,
  ...Object.values(TABS).map(({ load }) => preloadScreen.bind(null, load)),
  async () => preloadPictures(...tabPictures),
  // Each avatar leads there.
  () => preloadPage('/personal'),
  () => preloadPage('/chatDetails'),
  () => preloadPage('/room'),
  preloadFlyBanner,
]

/** Loads the animations of gifts, which are large, before somebody waits for one. */
const preloadGiftEffects = () =>
  untilAllIsLoaded()
    .then(() => import('../gift/effects/GiftManager'))
    .then(
      ({ giftManager }) => giftManager().reload(),
      () => {}, // the first gift tries again
    )

/** Starts the payment service, which delivers what was paid but never arrived, and loads the products ahead. */
const startPayments = () =>
  import('../wallet/payment/PaymentService').then(
    ({ findPaymentService }) => {
      if (find('UserStore').session) void findPaymentService().loadProducts()
    },
    () => {}, // who buys something tries again
  )
