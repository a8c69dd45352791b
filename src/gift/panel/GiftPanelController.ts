import { Controller } from '../../core/Controller'
import { computed, type ReadonlySignal, reactive, untracked } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import {
  BACKPACK_TAB_ID,
  type GiftInfoModel,
  GiftPanelModel,
  GiftPanelTabModel,
  LUCKY_TREE,
  type SendGiftResultModel,
} from '../../models/gift'
import type { ApiResponse } from '../../net/ApiResponse'
import { announce } from '../../ui/announce'
import { showToast } from '../../ui/toast'
import type { GiftService } from '../GiftService'
import { GiftReceivers } from './GiftReceivers'
import { reduceSentGiftInPanel } from './reduceSentGiftInPanel'

/** The gifts that can be given, and what is chosen. It outlives the open panel, which shows the same choice again. */
export class GiftPanelController extends Controller {
  readonly model = reactive<GiftPanelModel | null>(null)
  /** Why the last load has failed, if there is nothing older to show. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)
  /** How the backpack was loaded. Null: it is on its way. A later failure keeps what is there. */
  private readonly backpack = reactive<ApiResponse<unknown> | null>(null)
  readonly tabId = reactive<number | null>(null)
  /** The gift chosen on each tab. */
  readonly selection = reactive<ReadonlyMap<number, number>>(new Map())
  readonly count = reactive(1)
  readonly isCountPickerOpen = reactive(false)
  readonly sortState = reactive<SortState>('none')
  readonly receivers = new GiftReceivers(this.options.receivers)
  readonly room = this.options.room ?? null
  private isOpeningBox = false
  /** What `showGift` was asked for before the gifts were known. */
  private wanted: ((gift: GiftInfoModel) => boolean) | null = null
  /** The gifts that are on their way. */
  private readonly sending = reactive<readonly string[]>([])

  /** Null: no gifts are known, but for those in the backpack. */
  readonly firstTab = computed(() => this.model.value?.tabs.find((tab) => !tab.isBackpackTab) ?? null)
  readonly tab = computed(
    () => this.model.value?.tabs.find((tab) => tab.tabId === this.tabId.value) ?? this.firstTab.value,
  )
  readonly gifts = computed(() => {
    const { gifts = [] } = this.tab.value ?? {}
    const direction = { none: 0, asc: 1, desc: -1 }[this.sortState.value]
    return direction ? [...gifts].sort((one, other) => direction * (one.sort - other.sort)) : gifts
  })
  /** Null: the gifts of the tab are known. Otherwise why they aren't; without a `failure` they are on their way. */
  readonly missing = computed(() => {
    const { value: tab } = this.tab
    const { value: backpack } = this.backpack
    if (!tab) return { failure: this.failure.value, load: this.load }
    if (!tab.isBackpackTab || backpack?.isSuccess) return null
    return { failure: backpack, load: this.refreshBackpack }
  })
  /** The gift that a tap on "send" gives. */
  readonly selectedGift = computed(() => {
    const { value: tab } = this.tab
    return tab?.gifts.find((gift) => gift.id === this.selection.value.get(tab.tabId)) ?? null
  })

  /** The chosen gift is on its way. Others can be given meanwhile. */
  readonly isSending = computed(() => {
    const gift = this.selectedGift.value
    return gift !== null && this.sending.value.includes(keyOf(this.givingOf(gift)))
  })

  constructor(private options: GiftPanelOptions) {
    super()
    const showsTree = computed(() => this.gifts.value.some((gift) => gift.t === LUCKY_TREE))
    this.own(whenTrue(showsTree, () => trackEvent('lucky_tree_entery_show', { enter_type: '礼物面板' })))
  }

  load = async () => {
    const fresh = this.latest('panel')
    this.failure.value = null
    const answer = await this.options.service.fetchPanel()
    const { data } = answer
    if (!fresh()) return
    const isFirst = !this.firstTab.peek()
    const backpack = this.model.peek()?.tabs.find((tab) => tab.isBackpackTab) ?? emptyBackpack()
    if (data) {
      const { tabs } = this.room ? data : data.withoutFreeGifts
      this.model.value = data.with({ tabs: [...tabs, backpack] })
      if (isFirst) this.selectFirstGifts()
    } else if (isFirst) {
      this.model.value = GiftPanelModel.of({ tabs: [backpack] })
      this.failure.value = answer
    }
    await this.refreshBackpack()
  }

  refreshBackpack = async () => {
    const fresh = this.latest('backpack')
    const isKnown = this.backpack.peek()?.isSuccess
    if (!isKnown) this.backpack.value = null
    const answer = await this.options.service.fetchBackpack()
    const { data: held } = answer
    const model = this.model.peek()
    if (!model || !fresh()) return
    if (held || !isKnown) this.backpack.value = answer
    if (!held) return
    // Only a room opens boxes.
    const gifts = this.room ? held : held.filter((gift) => !gift.isBox)
    this.model.value = model.with({
      tabs: model.tabs.map((tab) => (tab.isBackpackTab ? tab.with({ gifts }) : tab)),
    })
    this.selectFirstHeld()
  }

  /** Only as the gifts come for the first time. Later the selection stays: the next tap pays for what is selected. */
  private selectFirstGifts() {
    const selection = new Map(this.selection.peek())
    for (const { tabId, isBackpackTab, gifts } of this.model.peek()!.tabs) {
      const first = isBackpackTab ? null : gifts.find(isPaid)
      if (first) selection.set(tabId, first.id)
    }
    this.selection.value = selection
    if (this.wanted) this.showGift(this.wanted)
  }

  /** As the backpack is first seen. Nothing takes the place of what was used up: the next tap would give it. */
  private selectFirstHeld() {
    const tab = this.tab.peek()
    if (!tab?.isBackpackTab || !tab.gifts[0] || this.selection.peek().has(tab.tabId)) return
    this.selection.value = new Map(this.selection.peek()).set(tab.tabId, tab.gifts[0].id)
  }

  selectTab = (tabId: number) => {
    if (tabId === SORTABLE_TAB_ID && tabId === this.tab.peek()?.tabId) return this.toggleSort()
    this.tabId.value = tabId
    this.selectFirstHeld()
    if (tabId === BACKPACK_TAB_ID) void this.refreshBackpack()
    if (tabId === CHANGING_TAB_ID) void this.load()
  }

  /** Leads out of an empty backpack. */
  selectFirstTab = () => {
    this.tabId.value = null
    if (this.failure.peek()) void this.load()
  }

  private toggleSort() {
    this.sortState.value = NEXT_SORT[this.sortState.peek()]
  }

  selectGift = (gift: GiftInfoModel) => {
    const tab = this.tab.peek()
    if (gift.t === LUCKY_TREE) return this.room?.openLuckyTree()
    if (!tab) return
    if (gift.isFree) {
      if (this.room?.freeGiftWait.peek()) return showToast(tr('倒计时结束后才可以赠送哦~'))
      this.count.value = 1
      if (this.receivers.ids.peek().length > 1) this.receivers.chooseOne()
    }
    this.selection.value = new Map(this.selection.peek()).set(tab.tabId, gift.id)
  }

  /** Selects the first gift that matches, and opens its tab: at once, or as soon as the gifts are known. */
  showGift = (matches: (gift: GiftInfoModel) => boolean) => {
    this.wanted = this.firstTab.peek() ? null : matches
    for (const { tabId, gifts } of this.model.peek()?.tabs ?? []) {
      const gift = gifts.find(matches)
      if (!gift) continue
      this.tabId.value = tabId
      return this.selectGift(gift)
    }
  }

  toggleReceiver = (id: number) => {
    if (this.selectedGift.peek()?.isFree && !this.receivers.ids.peek().includes(id)) this.receivers.chooseOne(id)
    else this.receivers.toggle(id)
  }

  toggleAllReceivers = () => {
    if (this.selectedGift.peek()?.isFree) showToast(tr('免费礼物只能赠送一个噢～'))
    else this.receivers.toggleAll()
  }

  openCountPicker = () => {
    if (this.selectedGift.peek()?.isFree) showToast(tr('免费礼物只能赠送一个噢～'))
    else this.isCountPickerOpen.value = true
  }

  /** Closes the picker. Null keeps the count. */
  chooseCount = (count: number | null) => {
    this.isCountPickerOpen.value = false
    if (count) this.count.value = count
  }

  openBox = async () => {
    const gift = this.selectedGift.peek()
    if (!gift || !this.room || this.isOpeningBox) return
    this.isOpeningBox = true
    await this.room.openBackpackBox(gift)
    this.isOpeningBox = false
  }

  private givingOf = (gift: GiftInfoModel): SentGift => ({
    gift,
    count: this.count.value,
    receivers: this.receivers.ids.value,
  })

  send = async () => {
    const gift = this.selectedGift.peek()
    if (!gift) return showToast(tr('请选择礼物'))
    const sent = untracked(() => this.givingOf(gift))
    if (sent.receivers.length === 0) {
      return showToast(tr(this.receivers.seats.peek().length > 0 ? '请选择收礼人' : '当前用户不在麦上'))
    }
    const key = keyOf(sent)
    if (this.sending.peek().includes(key)) return
    this.sending.value = [...this.sending.peek(), key]
    const { service, pageName, onSent } = this.options
    try {
      const answer = await service.send({ ...sent, pageName })
      if (this.isClosed) return
      if (answer.isSuccess) {
        if (gift.isFromPacket && answer.data) this.takeFromBackpack(answer.data)
        // The next free gift has to be waited for: selects one that can be given now.
        if (gift.isFree) this.showGift(isPaid)
        announce(`${tr('赠送成功')}: ${gift.name} × ${sent.count}`)
        onSent?.(sent)
      } else if (gift.isFromPacket) void Promise.resolve(answer.later?.()).then(this.refreshBackpack)
    } finally {
      this.sending.value = this.sending.peek().filter((other) => other !== key)
    }
  }

  private takeFromBackpack(result: SendGiftResultModel) {
    this.latest('backpack') // drops an older answer, in which the gift is still there
    this.model.value = reduceSentGiftInPanel(this.model.peek(), result)
  }
}

export type SortState = 'none' | 'asc' | 'desc'
const NEXT_SORT = { none: 'asc', asc: 'desc', desc: 'none' } as const

/** The tab whose gifts can be put in order. */
export const SORTABLE_TAB_ID = 0
/** Loaded again each time it is chosen, like the backpack: its gifts change. */
const CHANGING_TAB_ID = 2000

/** How many can be given at once, from top to bottom of the picker. */
export const COUNTS = [10, 5, 1]

export interface GiftPanelOptions {
  service: GiftService
  /** Who gets the gift. Empty in a room, where the person chooses. */
  receivers: readonly number[]
  pageName: string
  room?: RoomGiftPanelHost
  onSent?: (sent: SentGift) => void
}

export interface SentGift {
  gift: GiftInfoModel
  /** For each receiver. */
  count: number
  receivers: readonly number[]
}

/** What only the panel of a room can do. */
interface RoomGiftPanelHost {
  /** Seconds until the free gift can be given. */
  freeGiftWait: ReadonlySignal<number>
  openLuckyTree(): void
  openBackpackBox(gift: GiftInfoModel): Promise<void>
}

const isPaid = (gift: GiftInfoModel) => gift.canBeGiven && !gift.isFree

const keyOf = ({ gift, count, receivers }: SentGift) => [gift.id, gift.isFromPacket, count, ...receivers].join()

const emptyBackpack = () => GiftPanelTabModel.of({ tabId: BACKPACK_TAB_ID, tabName: tr('背包') })
