import { ifReadable, int, list, Model, maybe, text } from './Model'

/** The server's code when there are too few packs of fertilizer for a draw. */
export const TOO_FEW_PACKS = 2004

const prize = {
  id: int,
  /** Its id in the backpack. */
  prize_id: int,
  /** The luck at which it is won. */
  luck_value: int,
  name: text,
  type: int,
  icon: text,
  num: int,
  /** In diamonds. */
  price: int,
  /** In crystals. */
  pumpkin_cost: int,
  product_type: int,
}

/** What may come out of a box. */
export class LTBoxedPrise extends Model('LTPrisesModel', prize) {}

export class LTPrisesModel extends Model('LTPrisesModel', { ...prize, blind_box_prize: list(LTBoxedPrise) }) {
  get isBox(): boolean {
    return this.blindBoxPrize.length > 0
  }
}

/** What somebody has won by a draw or a box, which is used up also if this can't be read. */
export const wonPrizes = ifReadable(list(LTPrisesModel))

/** This week's gift for those who have drawn `draw_num` times. */
export class LTNowValueModel extends Model('LTNowValueModel', {
  id: int,
  draw_num: int,
  name: text,
  type: int,
  icon: text,
  num: int,
  price: int,
}) {}

/** The luck bar: it fills with each draw, gives prizes at certain values, and starts again when it is full. */
export class LTPrizesConfgModel extends Model('LTPrizesConfgModel', {
  current_luck_value: int,
  total_luck_value: int,
  luck_value_prize: list(LTPrisesModel),
  cur_draw_prize: LTNowValueModel,
}) {}

export class LTNoticePrizeModel extends Model('LTNoticePrizeModel', { name: text, num: int }) {}

/** Who has won what. */
export class LTNoticeModel extends Model('LTNoticeModel', {
  user_id: int,
  nickname: text,
  prize: list(LTNoticePrizeModel),
}) {}

export class LuckTreeModel extends Model('LuckTreeModel', {
  fertilizer_num: int,
  weekly_draw_count: int,
  rotating_gift_id: int,
  rotating_timestamp: int,
  prizes: list(LTPrisesModel),
  luck: LTPrizesConfgModel,
  notice: list(LTNoticeModel),
}) {}

/** The prizes of a draw, and what is left afterwards. */
export class LuckyTreeDrawResult extends Model('LuckyTreeDrawResult', {
  diamond_balance: maybe(int),
  weekly_draw_count: int,
  fertilizer_num: int,
  current_luck_value: int,
  prize: wonPrizes,
  luck_value_prize: wonPrizes,
  draw_prize: wonPrizes,
}) {}

export class FertilizerPurchaseResult extends Model('FertilizerPurchaseResult', {
  diamond_balance: maybe(int),
  fertilizer_num: int,
}) {}

/** What can be bought with crystals. `pumpkin` is how many the person has. */
export class LTShopModel extends Model('LTShopModel', { pumpkin: int, product: list(LTPrisesModel) }) {}

export class LuckyStoreBuyResult extends Model('LuckyStoreBuyResult', { pumpkin: int, prize: wonPrizes }) {}

export class LuckTreeRecordItemModel extends Model('LuckTreeRecordItemModel', {
  times: int,
  /** In seconds. */
  create_timestamp: int,
  prize: list(LTPrisesModel),
}) {}

export class LuckTreeRecordsModel extends Model('LuckTreeRecordsModel', {
  last_id: text,
  list: list(LuckTreeRecordItemModel),
}) {}
