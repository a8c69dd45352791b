import { int, list, Model, map, maybe, text, withDefault } from './Model'

/** The server's code when the balance is too low. */
export const TOO_FEW_DIAMONDS = 2000

export class PaymentProduct extends Model('PaymentProduct', {
  id: int,
  name: text,
  price_description: text,
  description: text,
  product_type: int,
  price: int,
  origin_price: int,
  currency_mark: text,
  payment_channel: int,
  channel_product_id: text,
  sort: int,
  extra: maybe(map),
}) {}

/** The offer for a first top-up. */
export class FirstChargeProduct extends Model('FirstChargeProduct', {
  banner: text,
  cheap_banner: text,
  products: list(PaymentProduct),
  cheap_products: list(PaymentProduct),
  ui_type: withDefault(int, 1),
}) {}

export class WalletBalance extends Model('WalletBalance', { diamond_balance: int }) {}

/** The packs of diamonds that can be bought, and the balance. */
export class PaymentProducts extends Model('PaymentProducts', {
  products: list(PaymentProduct),
  diamond_balance: maybe(int),
}) {}

/** `payment_data` is for the payment service: WeChat's signed request, or the address of a payment page. */
export class PaymentOrder extends Model('PaymentOrder', {
  order_no: text,
  channel_product_id: text,
  payment_data: map,
}) {}

/** One change of a person's diamonds. */
export class TopupRecordModel extends Model('TopupRecordModel', {
  id: int,
  change_reason: text,
  change_amount: int,
  create_timestamp: int,
}) {}
