import { Controller } from '../core/Controller'
import { isPage, type Layer, layers } from '../core/layers'
import { computed, effect, reactive } from '../core/reactive'
import { Slot } from '../core/Slot'
import { trackEvent } from '../core/tracking'
import { tr } from '../core/translations'
import { showToast } from '../ui/toast'
import { refreshDiamondBalance } from '../wallet/refreshDiamondBalance'
import { GiftEffectPlayer } from './effects/GiftEffectPlayer'
import { GiftService } from './GiftService'
import type { GiftSceneType } from './giftApi'
import { GiftPanelController, type GiftPanelOptions } from './panel/GiftPanelController'

interface Place extends Omit<GiftPanelOptions, 'service'> {
  /** The page that the panel lies over: "back" closes the panel first. */
  page: Layer
  sceneType: GiftSceneType
  sceneId: number
  /** Where who tops up came from. */
  topUpScene: string
}

/**
 * What a place owns where gifts are given: the panel and the effects. `GiftLayers` in its `layers` draws both over the
 * place, and comes when that has come to rest.
 */
export class GiftPanelHost extends Controller {
  readonly effectPlayer = this.own(new GiftEffectPlayer())
  readonly panel = this.own(
    new GiftPanelController({
      ...this.place,
      service: new GiftService(this.place.sceneType, this.place.sceneId, this.effectPlayer),
    }),
  )
  readonly isPanelShown = reactive(false)
  readonly layers = reactive<Slot<Controller, GiftPanelHost> | null>(null)
  readonly topUpScene = this.place.topUpScene
  /** No other page covers this one: effects are played to be seen. */
  readonly isInView = computed(() => layers.value.findLast(isPage) === this.place.page)

  /** What "back" did before the panel opened. */
  private onBack: Layer['onBack'] = null

  constructor(private place: Place) {
    super()
    this.later(0, () => {
      this.layers.value = this.own(new Slot<Controller, GiftPanelHost>(() => import('./GiftLayers'), this))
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
    const content = this.layers.peek()?.content.peek()
    if (content?.at === 'failed') content.retry()
    if (receiver) this.panel.receivers.value = [receiver]
    if (this.panel.hasFailed.peek()) void this.panel.load()
    else void this.panel.refreshBackpack()
    void refreshDiamondBalance()
    if (!this.isPanelShown.peek()) this.onBack = this.place.page.onBack
    this.isPanelShown.value = true
    this.place.page.onBack = this.close
    if (enterType) trackEvent('gift_page', { enter_type: enterType })
  }

  close = () => {
    if (this.panel.isCountPickerOpen.peek()) return this.panel.chooseCount(null)
    if (!this.isPanelShown.peek()) return
    this.isPanelShown.value = false
    this.place.page.onBack = this.onBack
  }
}
