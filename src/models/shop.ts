import { flag, int, list, Model, or, text } from './Model'

/** Something to wear, or to give when two people bind themselves. */
export class ShopPropDetailModel extends Model('ShopPropDetailModel', {
  id: int,
  /** Below 1: for good. */
  days: int,
  price: int,
  order: int,
  name: text,
  icon: text,
  description: text,
  type: or(int, 1),
}) {}

/** What somebody has in the backpack. */
export class ShopPropModel extends Model('ShopPropModel', {
  expire_time: int,
  is_use: flag,
  count: int,
  prop: ShopPropDetailModel,
}) {}

/** What can be worn or given, by the server's number. */
export const DressupKind = { avatarFrame: 1, chatBubble: 2, medal: 3, cpProp: 100, relationProp: 101 } as const

export class ShopCategoryModel extends Model('ShopCategoryModel', { type: int, name: text }) {}

/** For how long something is sold; `days` below 1: for good. */
export class DurationPriceModel extends Model('DurationPriceModel', { id: int, days: or(int, -1), price: int }) {}

export class ShopProductModel extends Model('ShopProductModel', {
  id: int,
  name: text,
  icon: text,
  description: text,
  skus: list(DurationPriceModel),
}) {}

export class ShopProductListModel extends Model('ShopProductListModel', {
  diamond_balance: int,
  products: list(ShopProductModel),
}) {}
