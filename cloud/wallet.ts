/*
 * Answers with the diamonds a person has and with the offers for a first top-up, which are built
 * once, when the module loads, and are the same for everyone.
 */
import { FirstChargeProduct, PaymentProduct, WalletBalance } from '../src/models/payment'
import { answer, type Subject } from './http'

const WECHAT = 3
const ALIPAY = 4

/**
 * Gives one product for each payment channel, with the ids `id` and `id + 1`, so the next offer
 * has to start two higher. `price` counts hundredths: 600 is shown as ¥6.
 */
const offer = (id: number, price: number, diamonds: number) =>
  [WECHAT, ALIPAY].map((paymentChannel, at) =>
    PaymentProduct.of({
      id: id + at,
      name: String(diamonds),
      description: `${diamonds}钻石`,
      priceDescription: `¥${price / 100}`,
      productType: 1,
      price,
      originPrice: diamonds * 10,
      currencyMark: '¥',
      paymentChannel,
      channelProductId: `diamonds_${diamonds}`,
      sort: id + at,
    }),
  )

const firstCharge = FirstChargeProduct.of({
  banner: 'cloud:/pictures/offer/6.svg',
  cheapBanner: 'cloud:/pictures/offer/1.svg',
  cheapProducts: offer(1, 100, 60),
  products: offer(3, 600, 360),
})

/** Diamonds, and what buys them. */
export const wallet: Subject = {
  serve(api) {
    api.get('/v1/wallet/balance', {}, (me) => answer(WalletBalance.of({ diamondBalance: me.diamonds })))
    api.get('/v1/payment/first_recharge/banner', {}, () => answer(firstCharge))
  },
}
