import { flag, int, list, local, Model, map, maybe, text, withDefault } from './Model'

// Values of a gift's type, `t`.
export const FREE_GIFT = 3
/** The lucky tree's boxes: they are opened, not given. */
export const BOXES = [4, 5] as const
/** An entry to the lucky tree: nothing to give. */
export const LUCKY_TREE = 7
export const BACKPACK_TAB_ID = 1000

export class GiftNamerModel extends Model('GiftNamerModel', { user_id: int, avatar: text, nickname: text }) {}

export class GiftNamerInfoModel extends Model('GiftNamerInfoModel', {
  need_count: int,
  sent_count: int,
  namer: maybe(GiftNamerModel),
}) {}

export class GiftInfoModel extends Model('GiftInfoModel', {
  t: int,
  id: int,
  name: text,
  price_type: withDefault(int, 1),
  price: int,
  icon: text,
  anim_id: int,
  sort: int,
  count: int,
  charm_value: int,
  target_diamond_increase: int,
  namer: maybe(GiftNamerModel),
  extra: map,
  is_from_packet: local(flag),
}) {
  /** Plain gifts, and the free one. Others are opened, or lead elsewhere. */
  get canBeGiven(): boolean {
    return [1, 2, FREE_GIFT].includes(this.t)
  }

  /** Paid for by time spent in a room, not with diamonds. */
  get isFree(): boolean {
    return this.t === FREE_GIFT
  }

  get isBox(): boolean {
    return BOXES.some((kind) => kind === this.t)
  }

  /** Seconds in the room until the first free gift, and until each further one. */
  get firstWait(): number {
    return Number(this.extra.first_countdown_time) || 0
  }
  get nextWait(): number {
    return Number(this.extra.countdown_time) || 0
  }

  /** The same gift from the backpack: sending it costs nothing. */
  get asBackpackGift(): GiftInfoModel {
    return this.with({ isFromPacket: true })
  }
}

export class GiftPanelTabModel extends Model('GiftPanelTabModel', {
  tab_id: int,
  tab_name: text,
  gifts: list(GiftInfoModel),
}) {
  get isBackpackTab(): boolean {
    return this.tabId === BACKPACK_TAB_ID
  }
}

export class GiftPanelModel extends Model('GiftPanelModel', {
  diamond_balance: maybe(int),
  tabs: list(GiftPanelTabModel),
}) {
  get withoutFreeGifts(): GiftPanelModel {
    return this.with({
      tabs: this.tabs.map((tab) => tab.with({ gifts: tab.gifts.filter((gift) => !gift.isFree) })),
    })
  }
}

/** The video that plays when a gift arrives. Its `id` is the gift's `anim_id`. */
export class EffectInfoModel extends Model('EffectInfoModel', { id: int, anim_url: text, anim_md5: text }) {}

/** How the effect of a gift that was just sent plays. */
export class SendGiftPlayModel extends Model('SendGiftPlayModel', {
  play_count: int,
  gift_id: int,
  anim_id: int,
  /** How many are left in the backpack. */
  remain_count: maybe(int),
}) {}

export class SendGiftResultModel extends Model('SendGiftResultModel', {
  diamond_balance: maybe(int),
  gift: maybe(SendGiftPlayModel),
}) {}

export class GiftUserInfo extends Model('GiftUserInfo', {
  user_id: int,
  nickname: text,
  avatar: text,
  charm_value: int,
}) {}

/** The message in a room or chat when a gift was sent. */
export class SendGiftInfo extends Model('SendGiftInfo', {
  room_id: withDefault(maybe(int), 0),
  sender: GiftUserInfo,
  receivers: withDefault(maybe(list(GiftUserInfo)), []),
  receiver: withDefault(maybe(GiftUserInfo), GiftUserInfo.none as GiftUserInfo),
  gift: GiftInfoModel,
  gift_cnt: int,
  priority: int,
  scene_type: int,
  scene_id: int,
  first_gift: flag,
  is_exiting: flag,
}) {}

export class GiftStatisticsModel extends Model('GiftStatisticsModel', {
  id: int,
  count: int,
  last_received_time: int,
}) {}

export type GiftWallSide = 'received' | 'sent'

/** Every gift there is, and which of them a person has received and sent. */
export class GiftWallModel extends Model('GiftWallModel', {
  all_gifts: list(GiftInfoModel),
  receive_gifts: list(GiftStatisticsModel),
  send_gifts: list(GiftStatisticsModel),
}) {
  /** The gifts that were received (or sent) at least once, or with `isLit` false all others. */
  giftsOn(side: GiftWallSide, isLit: boolean): readonly GiftInfoModel[] {
    return this.allGifts.filter((gift) => this.countFor(gift.id, side) > 0 === isLit)
  }

  countFor(giftId: number, side: GiftWallSide): number {
    return this.statisticsOf(side).find(({ id }) => id === giftId)?.count ?? 0
  }

  /** How many different gifts were received or sent. */
  get collectedCount(): number {
    return new Set([...this.receiveGifts, ...this.sendGifts].map(({ id }) => id)).size
  }

  /** The wall after somebody has given these and become their namer. */
  withGift(giftId: number, count: number, namer: GiftNamerModel | null): GiftWallModel {
    const received = GiftStatisticsModel.of({ id: giftId, count: count + this.countFor(giftId, 'received') })
    return this.with({
      allGifts: this.allGifts.map((gift) => (gift.id === giftId ? gift.with({ namer }) : gift)),
      receiveGifts: [...this.receiveGifts.filter(({ id }) => id !== giftId), received],
    })
  }

  private statisticsOf(side: GiftWallSide) {
    return side === 'received' ? this.receiveGifts : this.sendGifts
  }
}
