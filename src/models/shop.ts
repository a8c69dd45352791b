import { flag, int, Model, or, text } from './Model'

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
