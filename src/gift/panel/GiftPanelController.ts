import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import {
  BACKPACK_TAB_ID,
  type GiftInfoModel,
  type GiftPanelModel,
  GiftPanelTabModel,
  type SendGiftResultModel,
} from '../../models/gift'
import { showToast } from '../../ui/toast'
import type { GiftService } from '../GiftService'
import { reduceSentGiftInPanel } from './reduceSentGiftInPanel'

export type SortState = 'none' | 'asc' | 'desc'
const NEXT_SORT = { none: 'asc', asc: 'desc', desc: 'none' } as const

/** The tab whose gifts can be put in order. */
export const SORTABLE_TAB_ID = 0
/** Its gifts change while one looks elsewhere, like those of the backpack. */
const CHANGING_TAB_ID = 2000
/** An entry to the lucky tree: nothing to give. */
const LUCKY_TREE = 7

/** How many can be given at once, as they stand above each other. */
export const COUNTS = [10, 5, 1]

export interface GiftPanelOptions {
  service: GiftService
  /** Who gets what is chosen. */
  receivers: readonly number[]
  pageName: string
  onSent?: (gift: GiftInfoModel, result: SendGiftResultModel | null) => void
}

const emptyBackpack = () => GiftPanelTabModel.of({ tabId: BACKPACK_TAB_ID, tabName: tr('背包') })

/** What can be given, and what is chosen of it. It outlives the panel that shows it: who comes back finds it as it was. */
export class GiftPanelController extends Controller {
  readonly model = reactive<GiftPanelModel | null>(null)
  /** Nothing is there yet, and the last attempt has failed. */
  readonly hasFailed = reactive(false)
  readonly tabId = reactive<number | null>(null)
  /** The gift chosen on each tab. */
  readonly selection = reactive<ReadonlyMap<number, number>>(new Map())
  readonly count = reactive(1)
  readonly isCountPickerOpen = reactive(false)
  readonly sortState = reactive<SortState>('none')
  readonly receivers = reactive(this.options.receivers)
  private isSending = false

  readonly tab = computed(() => {
    const tabs = this.model.value?.tabs ?? []
    return tabs.find((tab) => tab.tabId === this.tabId.value) ?? tabs[0] ?? null
  })
  readonly gifts = computed(() => {
    const { gifts = [] } = this.tab.value ?? {}
    const turn = { none: 0, asc: 1, desc: -1 }[this.sortState.value]
    return turn ? [...gifts].sort((one, other) => turn * (one.sort - other.sort)) : gifts
  })
  /** What would be given now. */
  readonly selectedGift = computed(() => {
    const { value: tab } = this.tab
    return tab?.gifts.find((gift) => gift.id === this.selection.value.get(tab.tabId)) ?? null
  })

  constructor(private options: GiftPanelOptions) {
    super()
  }

  load = async () => {
    const fresh = this.latest('panel')
    this.hasFailed.value = false
    const { data } = await this.options.service.fetchPanel()
    if (!fresh()) return
    const before = this.model.peek()
    if (data) {
      const backpack = before?.tabs.find((tab) => tab.isBackpackTab) ?? emptyBackpack()
      this.setPanelModel(data.with({ tabs: [...data.withoutFreeGifts.tabs, backpack] }))
    }
    this.hasFailed.value = !data && !before
    await this.refreshBackpack()
  }

  refreshBackpack = async () => {
    const fresh = this.latest('backpack')
    const gifts = await this.options.service.fetchBackpack()
    const model = this.model.peek()
    if (!gifts || !model || !fresh()) return
    this.setPanelModel(model.with({ tabs: model.tabs.map((tab) => (tab.isBackpackTab ? tab.with({ gifts }) : tab)) }))
  }

  /** The first model brings its own choices. Later ones never move what is chosen: the next tap pays for it. */
  private setPanelModel(model: GiftPanelModel) {
    const isFirst = this.model.peek() === null
    this.model.value = model
    if (!isFirst) return
    this.selection.value = new Map(
      model.tabs.flatMap(({ tabId, gifts }) => {
        const first = gifts.find((gift) => gift.t !== LUCKY_TREE)
        return first ? [[tabId, first.id] as const] : []
      }),
    )
  }

  selectTab = (tabId: number) => {
    if (tabId === SORTABLE_TAB_ID && tabId === this.tab.peek()?.tabId) return this.toggleSort()
    this.tabId.value = tabId
    if (tabId === BACKPACK_TAB_ID) void this.refreshBackpack()
    if (tabId === CHANGING_TAB_ID) void this.load()
  }

  private toggleSort() {
    this.sortState.value = NEXT_SORT[this.sortState.peek()]
  }

  selectGift = (gift: GiftInfoModel) => {
    const tab = this.tab.peek()
    if (tab && gift.t !== LUCKY_TREE) this.selection.value = new Map(this.selection.peek()).set(tab.tabId, gift.id)
  }

  openCountPicker = () => {
    this.isCountPickerOpen.value = true
  }

  /** Null leaves it as it is. */
  chooseCount = (count: number | null) => {
    this.isCountPickerOpen.value = false
    if (count) this.count.value = count
  }

  send = async () => {
    const gift = this.selectedGift.peek()
    if (!gift) return showToast(tr('请选择礼物'))
    // The second tap of a quick finger buys nothing.
    if (this.isSending) return
    this.isSending = true
    const { service, pageName, onSent } = this.options
    try {
      const giving = { gift, count: this.count.peek(), receivers: this.receivers.peek(), pageName }
      const answer = await service.send(giving)
      if (this.isClosed) return
      if (answer.isSuccess) {
        if (gift.isFromPacket && answer.data) this.takeFromBackpack(answer.data)
        onSent?.(gift, answer.data)
      } else if (answer.status === 'unclear') await this.refreshBackpack()
    } finally {
      this.isSending = false
    }
  }

  private takeFromBackpack(result: SendGiftResultModel) {
    this.latest('backpack') // an answer still on its way knows nothing of it
    this.model.value = reduceSentGiftInPanel(this.model.peek(), result)
  }
}
