import { Controller } from '../core/Controller'
import { isPage, type Layer, layers } from '../core/layers'
import { OneShot } from '../core/OneShot'
import { computed, effect, reactive } from '../core/reactive'
import { Slot } from '../core/Slot'
import { findOrNull } from '../core/services'
import { trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { showToast } from '../ui/toast'
import { refreshDiamondBalance } from '../wallet/refreshDiamondBalance'
import { GiftEffectPlayer } from './effects/GiftEffectPlayer'
import { GiftService } from './GiftService'
import type { GiftSceneType } from './giftApi'
import { GiftPanelController, type GiftPanelOptions } from './panel/GiftPanelController'

interface Place extends Omit<GiftPanelOptions, 'service'> {
  /** The page that the panel lies over; null for none yet. */
  page: Layer | null
  sceneType: GiftSceneType
  sceneId: number
  /** Where who tops up came from. */
  topUpScene: string
}

/** Where gifts go to one person, and nobody else sees them. */
export const privateGifts = (
  page: Layer,
  receiver: number,
  names: Pick<Place, 'pageName' | 'topUpScene'>,
  onSent?: () => void,
) => new GiftPanelHost({ page, sceneType: 'private', sceneId: receiver, receivers: [receiver], ...names, onSent })

const giftLayers = () => import('./GiftLayers')

/**
 * What a place owns where gifts are given: the panel and the effects. `GiftLayers` in its `layers` draws both over the
 * place, and comes when that has come to rest.
 */
export class GiftPanelHost extends Controller {
  readonly effectPlayer = this.own(new GiftEffectPlayer())
  readonly panel = this.own(
    new GiftPanelController({
      ...this.place,
      service: new GiftService(this.place.sceneType, this.place.sceneId, this),
    }),
  )
  readonly isPanelShown = reactive(false)
  readonly layers = reactive<Slot<Controller, GiftPanelHost> | null>(null)
  readonly topUpScene = this.place.topUpScene
  private readonly page = reactive(this.place.page)
  /** No other page covers this one: effects are played to be seen. */
  readonly isInView = computed(() => this.page.value !== null && layers.value.findLast(isPage) === this.page.value)

  /** Nothing at all lies over it: a question would disturb nobody. */
  get isInFront(): boolean {
    return layers.peek().at(-1) === this.page.peek()
  }

  constructor(private place: Place) {
    super()
    const statistics = findOrNull('UserMotionStatistics')
    if (statistics) statistics.shortOfDiamonds.value = false // that was somewhere else
    this.later(0, () => {
      this.layers.value = this.own(new Slot<Controller, GiftPanelHost>(giftLayers, this))
      void this.panel.load()
    })
    this.own(effect(() => this.tellOfMissingCode()))
  }

  private tellOfMissingCode() {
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
  async whenClosed() {
    const closed = new OneShot<void>()
    const stop = effect(() => void (this.isPanelShown.value || closed.complete()))
    await closed.done
    stop()
  }

  /** Somebody looks at the panel anew: what there is to spend may have changed since. */
  refresh() {
    this.panel.chooseCount(null)
    if (this.panel.hasFailed.peek()) void this.panel.load()
    else void this.panel.refreshBackpack()
    void refreshDiamondBalance()
  }

  /** For a place that outlives its pages: it has another one now, or none. */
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
