/*
 * Joins one room to the gift panel, the banners and the free gift. The panel host is given the
 * room's id, the countdown and callbacks; what has been sent comes back through `onSent`, which
 * remembers the giving and starts the next free wait. Receivers flow from the room's seats,
 * narrowed by `onlyReceiver`, into `offered` and on into the panel. The order of the fields
 * matters: `panelHost` needs `freeGift`, and `effects` needs `panelHost`.
 */
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { logDebug } from '../../core/log'
import { computed, effect, reactive, untracked } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { GiftPanelHost } from '../../gift/GiftPanelHost'
import type { SentGift } from '../../gift/panel/GiftPanelController'
import { breakLuckyBox } from '../../mission/luckyTree/luckyTreeApi'
import { showLuckTreeRewardDialog } from '../../mission/luckyTree/showLuckTreeRewardDialog'
import { showLuckyTreeSheet } from '../../mission/luckyTree/showLuckyTreeSheet'
import type { TreePlace } from '../../mission/luckyTree/TreePlace'
import { whenBoxIsOpen } from '../../mission/luckyTree/whenBoxIsOpen'
import { BACKPACK_TAB_ID, type GiftInfoModel } from '../../models/gift'
import type { LTPrisesModel } from '../../models/luckyTree'
import type { Loadable } from '../../net/loadable'
import { deviceNow, passedSince } from '../../platform/serverClock'
import { runPaidAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { roomProperties } from '../roomProperties'
import { FreeGiftCountdown } from './FreeGiftCountdown'
import { RoomEffectService } from './RoomEffectService'
import { showFreeGiftTips } from './showFreeGiftTips'

const NAME = '语音房'
const GIFT_PANEL = '礼物面板'
const WEEK_MS = 7 * 24 * 3600 * 1000

/** Giving in a room: the gift panel, the banners and animations, and the free gift that one waits for. */
export class RoomGiftService extends Controller implements TreePlace {
  readonly freeGift = this.own(new FreeGiftCountdown())
  readonly panelHost = this.own(
    new GiftPanelHost({
      page: null,
      sceneType: 'room',
      sceneId: this.room.id,
      receivers: [],
      pageName: NAME,
      topUpScene: NAME,
      room: {
        freeGiftWait: this.freeGift.seconds,
        // Arrow functions keep `this`; handed over bare, these methods would lose it.
        openLuckyTree: () => this.openLuckyTree(),
        openBackpackBox: (gift) => this.openBackpackBox(gift),
      },
      onSent: (sent) => this.onSent(sent),
    }),
  )
  readonly effects = this.own(new RoomEffectService(this.panelHost.effectPlayer, this.panelHost.isInView))
  /** The only person to choose when giving from their card; null: everybody with a seat. */
  private readonly onlyReceiver = reactive<number | null>(null)
  /**
   * With users 5 and 7 seated and `onlyReceiver` 7, this holds the seat of 7 alone; if 7 has no
   * seat, it is empty.
   */
  private readonly offered = computed(() =>
    this.room.seats
      .occupiedSeats({ withHost: true })
      .filter(({ user }) => !this.onlyReceiver.value || user?.userId === this.onlyReceiver.value),
  )
  /**
   * Worked out once, from the time stored by an earlier `onSent`; after that this class only ever
   * sets it to true.
   */
  readonly giftSentRecently = reactive(passedSince(LocalStore.get('last_send_gift_date')) < WEEK_MS)

  constructor(private room: RoomController) {
    super()
    logDebug(`🎁 礼物服务初始化完成 - 房间ID: ${room.id}`, 'room')
    // Keeps the receivers in step with the seats while the panel is open.
    this.own(
      effect(() => {
        // One chosen person is followed even while the panel is closed. Both signals have been
        // read when it stops here, so a change of either runs it again.
        if (!this.panelHost.isPanelShown.value && !this.onlyReceiver.value) return
        const { value: seats } = this.offered
        // `untracked` keeps signals that are read inside `setSeats` from running this effect
        // again.
        untracked(() => this.panelHost.panel.receivers.setSeats(seats))
      }),
    )
    let isFirst = true
    this.own(
      effect(() => {
        const { firstTab, model } = this.panelHost.panel
        // The gifts arrive after the service is built. `isFirst` lets this pass just once, so
        // loading them again does not begin the first wait anew.
        if (!firstTab.value || !isFirst) return
        isFirst = false
        const free = model.value!.tabs.flatMap((tab) => tab.gifts).find((gift) => gift.isFree)
        // A first wait of 0 starts nothing; `waitForFreeGift` relies on that.
        if (free?.firstWait) this.waitForFreeGift(free)
      }),
    )
  }

  /** The gifts that people in this room can wish for. */
  get wishable(): Loadable<readonly GiftInfoModel[]> {
    // Null means that the gifts are not there yet, an empty list that none has a price. Gifts that
    // cost nothing cannot be wished for.
    const { firstTab, failure, load } = this.panelHost.panel
    const gifts = firstTab.value?.gifts.filter((gift) => gift.price > 0)
    return { value: gifts ?? null, failure, load }
  }

  /** Offers everybody with a seat, the first seat before all others. */
  openPanel = () => {
    // Somebody chosen earlier would still narrow the offer. The effect rests while the panel is
    // closed, so the seats are handed over here before it opens.
    this.onlyReceiver.value = null
    this.panelHost.panel.receivers.setSeats(this.offered.peek())
    this.panelHost.open(NAME)
  }

  get roomId(): number {
    return this.room.id
  }

  openBackpack() {
    this.panelHost.panel.selectTab(BACKPACK_TAB_ID)
    this.openPanel()
    return this.panelHost.whenClosed()
  }

  private openLuckyTree() {
    this.panelHost.close()
    trackEvent('lucky_tree_entery_click', { enter_type: GIFT_PANEL })
    void showLuckyTreeSheet(this, GIFT_PANEL)
  }

  private async openBackpackBox({ id }: GiftInfoModel) {
    const { refreshBackpack } = this.panelHost.panel
    // The backpack is loaded again either way: here once the box is open, or at the end if
    // `runPaidAction` gives nothing back, so that the panel does not go on showing a box that may
    // be used up.
    const show = (prizes: readonly LTPrisesModel[]) => {
      void refreshBackpack()
      void showLuckTreeRewardDialog(this.roomId, { prizes })
    }
    const opened = await runPaidAction(
      this,
      () => whenBoxIsOpen(id, breakLuckyBox(id, 1, this.roomId), show),
      '请求失败',
    )
    if (!opened) void refreshBackpack()
  }

  /** Makes the panel give to this person alone, if they have a seat. */
  giveOnlyTo(userId: number) {
    // This comes first: it runs the effect that narrows the receivers to this person's seat, and
    // `chooseOne` then has nobody else to pick.
    this.onlyReceiver.value = userId
    this.panelHost.panel.receivers.chooseOne()
  }

  openPanelFor(userId: number, gift: GiftInfoModel) {
    this.giveOnlyTo(userId)
    // The toast does not stop anything: the panel still opens on the wished gift, with no receiver
    // chosen.
    if (!this.panelHost.panel.receivers.ids.peek().includes(userId)) showToast(tr('当前用户不在麦上'))
    this.panelHost.panel.showGift(({ id }) => id === gift.id)
    this.panelHost.open(NAME)
  }

  /** When the first countdown ends, a tip tells of it, if nothing covers the room. */
  private waitForFreeGift(gift: GiftInfoModel) {
    // The wait must be above 0. The effect runs once while it is being created, when `stop` has no
    // value yet, and has to return on its first line then.
    this.freeGift.start(gift.firstWait)
    const stop = this.own(
      effect(() => {
        if (this.freeGift.seconds.value > 0) return
        // Stopped at the first end, so that the countdowns which `onSent` starts later bring no
        // tip.
        stop()
        if (this.panelHost.isInFront) showFreeGiftTips(gift, this.openOnFreeGift)
      }),
    )
  }

  /**
   * An arrow property, because it is passed on bare as the tip's `claim`.
   */
  private openOnFreeGift = () => {
    this.openPanel()
    this.panelHost.panel.showGift((gift) => gift.isFree)
  }

  private onSent({ gift, count, receivers }: SentGift) {
    this.giftSentRecently.value = true
    LocalStore.put('last_send_gift_date', deviceNow())
    trackEvent('voice_chat_room_gift_send', {
      ...roomProperties(this.room.state.info.peek()),
      receiver_id: receivers.join(','),
      coin_type: gift.priceType,
      gift_id: gift.id,
      gift_name: gift.name,
      gift_price: gift.price,
      gift_num: count,
    })
    // Only giving the free gift begins the next wait; gifts that are paid for leave the countdown
    // alone.
    if (gift.isFree) this.freeGift.start(gift.nextWait)
  }
}
