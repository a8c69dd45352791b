import { flag, int, list, Model, maybe, text, withDefault } from './Model'

/** Something to wear, or to give when two people start a relation. */
export class ShopPropDetailModel extends Model('ShopPropDetailModel', {
  id: int,
  /** Below 1: for good. */
  days: int,
  price: int,
  order: int,
  name: text,
  icon: text,
  description: text,
  type: withDefault(int, 1),
}) {}

/** What somebody has in the backpack. */
export class ShopPropModel extends Model('ShopPropModel', {
  expire_time: int,
  is_use: flag,
  count: int,
  prop: ShopPropDetailModel,
}) {}

/** Kinds of products, by their number on the server. */
export const DressupKind = { avatarFrame: 1, chatBubble: 2, medal: 3, cpProp: 100, relationProp: 101 } as const

export class ShopCategoryModel extends Model('ShopCategoryModel', { type: int, name: text }) {}

/** A price for a number of days; below 1: for good. */
export class DurationPriceModel extends Model('DurationPriceModel', {
  id: int,
  days: withDefault(int, -1),
  price: int,
}) {}

export class ShopProductModel extends Model('ShopProductModel', {
  id: int,
  name: text,
  icon: text,
  description: text,
  skus: list(DurationPriceModel),
}) {}

export class ShopProductListModel extends Model('ShopProductListModel', {
  diamond_balance: maybe(int),
  products: list(ShopProductModel),
}) {}
