import { Controller } from '../core/Controller'
import { isPage, type Layer, layers } from '../core/layers'
import { computed, effect, reactive } from '../core/reactive'
import { Slot } from '../core/Slot'
import { findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { untilTrue } from '../core/untilTrue'
import { showToast } from '../ui/toast'
import { refreshDiamondBalance } from '../wallet/refreshDiamondBalance'
import { GiftEffectPlayer } from './effects/GiftEffectPlayer'
import { GiftService } from './GiftService'
import type { GiftSceneType } from './giftApi'
import { GiftPanelController, type GiftPanelOptions } from './panel/GiftPanelController'

/**
 * The gift panel and the gift effects of a page or a room. `GiftLayers` draws both over the page; its code is fetched
 * into `layers` once the page stands.
 */
export class GiftPanelHost extends Controller {
  readonly effectPlayer = this.own(new GiftEffectPlayer())
  readonly panel = this.own(
    new GiftPanelController({
      ...this.options,
      service: new GiftService(this.options.sceneType, this.options.sceneId, this),
    }),
  )
  readonly isPanelShown = reactive(false)
  readonly layers = reactive<Slot<Controller, GiftPanelHost> | null>(null)
  readonly topUpScene = this.options.topUpScene
  private readonly page = reactive(this.options.page)
  /** No other page covers this one: effects are played to be seen. */
  readonly isInView = computed(() => this.page.value !== null && layers.value.findLast(isPage) === this.page.value)

  /** Nothing lies over the page, not even a sheet: a dialog may come up by itself. */
  get isInFront(): boolean {
    return layers.peek().at(-1) === this.page.peek()
  }

  constructor(private options: HostOptions) {
    super()
    const statistics = findOrNull('UserMotionStatistics')
    if (statistics) statistics.shortOfDiamonds.value = false // that was on another page
    this.later(0, () => {
      this.layers.value = this.own(new Slot<Controller, GiftPanelHost>(giftLayers, this))
      void this.panel.load()
    })
    this.own(effect(() => this.closeWithoutCode()))
  }

  private closeWithoutCode() {
    const content = this.layers.value?.content.value
    if (content?.at !== 'failed' || !this.isPanelShown.value) return
    this.close()
    showToast(tr('加载失败'))
  }

  /** `enterType` says what was tapped. */
  open = (enterType?: string, receiver?: number) => {
    const page = this.page.peek()
    if (!page) return
    const content = this.layers.peek()?.content.peek()
    if (content?.at === 'failed') content.retry()
    if (receiver) this.panel.receivers.chooseOne(receiver)
    this.refresh()
    this.isPanelShown.value = true
    page.closePanel = this.close
    if (enterType) trackEvent('gift_page', { enter_type: enterType })
  }

  /** Settles once the panel is closed. */
  whenClosed = () => untilTrue(computed(() => !this.isPanelShown.value))

  /** Asks again for what may have changed since the panel was last shown: the backpack and the balance. */
  refresh() {
    this.panel.chooseCount(null)
    if (this.panel.failure.peek()) void this.panel.load()
    else void this.panel.refreshBackpack()
    void refreshDiamondBalance()
  }

  /** For a room, which outlives its pages: shows the panel on this one from now on, or on none. */
  moveTo(page: Layer | null) {
    this.isPanelShown.value = false
    this.page.value = page
  }

  close = () => {
    if (this.panel.isCountPickerOpen.peek()) return this.panel.chooseCount(null)
    if (!this.isPanelShown.peek()) return
    this.isPanelShown.value = false
    const page = this.page.peek()
    if (page) page.closePanel = null
  }
}

interface HostOptions extends Omit<GiftPanelOptions, 'service'> {
  /** The page that the panel lies over; null for none yet. */
  page: Layer | null
  sceneType: GiftSceneType
  sceneId: number
  /** Tells the statistics from where somebody went to top up. */
  topUpScene: string
}

/** For gifts to one person, which nobody else sees. */
export const privateGiftPanel = (
  page: Layer,
  receiver: number,
  names: Pick<HostOptions, 'pageName' | 'topUpScene'>,
  onSent?: () => void,
) => new GiftPanelHost({ page, sceneType: 'private', sceneId: receiver, receivers: [receiver], ...names, onSent })

const giftLayers = () => import('./GiftLayers')
