import { tr } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'

/** The server's number for each payment method. */
export const PaymentMethod = { wechat: 3, alipay: 4, google: 1, apple: 2 } as const
export type PaymentMethodName = keyof typeof PaymentMethod

const METHODS = Object.keys(PaymentMethod) as PaymentMethodName[]

/** Everything that has no other method is sold by the store. */
export const paymentMethodOfProduct = ({ paymentChannel }: PaymentProduct): PaymentMethodName =>
  METHODS.find((method) => PaymentMethod[method] === paymentChannel) ?? 'apple'

/** The payment methods of these products, each once. */
export const paymentMethodsOf = (products: readonly PaymentProduct[]) => [
  ...new Set(products.map(paymentMethodOfProduct)),
]

export const paymentMethodName = (method: PaymentMethodName): string =>
  ({ wechat: tr('微信支付'), alipay: tr('支付宝支付'), google: tr('谷歌支付'), apple: tr('苹果支付') })[method]

export const paymentMethodIcon: Readonly<Record<PaymentMethodName, string>> = {
  wechat: 'assets/icons/wechat_pay.png',
  alipay: 'assets/icons/ali_pay.png',
  google: 'assets/icons/google_pay.png',
  apple: 'assets/icons/apple_icon.png',
}
