import { tryGetContext } from 'hono/context-storage'
import { PaymentProduct } from '../../src/models/payment'

// What people can buy for money: diamonds, first offers and memberships.

/** Who takes the money, by the numbers that products carry. */
export const PaymentChannel = { store: 2, weChat: 3, alipay: 4 } as const
/** What a product is: a membership for a while, or one that renews itself. */
const MEMBERSHIP = 3
const SUBSCRIPTION = 4

/** What somebody gets for their money. */
export interface Goods {
  diamonds: number
  /** Of membership. */
  months: number
  renews: boolean
  /** Only for who has never paid before. */
  isFirst?: boolean
}

export interface Offer {
  product: PaymentProduct
  goods: Goods
}

// A first top-up: its price in whole units, and its diamonds.
export const FIRST_OFFERS = { 1: 60, 6: 360 } as const

const nothing: Goods = { diamonds: 0, months: 0, renews: false }

/** The same offers once for each payment channel: the ids begin with its number. */
const forEachChannel = (
  create: (firstId: number) => readonly Offer[],
  channels: readonly number[] = Object.values(PaymentChannel),
) =>
  channels.flatMap((paymentChannel) =>
    create(100 * paymentChannel).map(({ product, goods }) => ({ goods, product: product.with({ paymentChannel }) })),
  )

// Diamonds, and their price in whole units.
const PACKAGES = [
  [60, 6],
  [300, 30],
  [680, 68],
  [1280, 128],
  [3280, 328],
  [6480, 648],
] as const

export const packages = forEachChannel((firstId) =>
  PACKAGES.map(([diamonds, price], at) => ({
    goods: { ...nothing, diamonds },
    product: PaymentProduct.of({
      id: firstId + at,
      name: String(diamonds),
      description: `${diamonds}钻石`,
      priceDescription: `¥${price}`,
      productType: 1,
      price: price * 100,
      originPrice: price * 100,
      currencyMark: '¥',
      channelProductId: `diamonds_${diamonds}`,
      sort: at,
    }),
  })),
)

export const firstPackages = forEachChannel((firstId) =>
  Object.entries(FIRST_OFFERS).map(([price, diamonds], at) => ({
    goods: { ...nothing, diamonds, isFirst: true },
    product: PaymentProduct.of({
      id: firstId + 80 + at,
      name: `${price}元礼包`,
      description: `${diamonds}钻石`,
      priceDescription: `¥${price}`,
      productType: 1,
      price: Number(price) * 100,
      originPrice: diamonds * 10,
      currencyMark: '¥',
      channelProductId: `first_${diamonds}`,
      sort: at,
    }),
  })),
)

// Months, price, what they would cost one by one, and a word for the badge.
const PLANS = [
  { months: 1, price: 25, origin: 30, badge: '连续包月', renews: true },
  { months: 1, price: 30, origin: 30, badge: '', renews: false },
  { months: 3, price: 78, origin: 90, badge: '多数人的选择', renews: false },
  { months: 12, price: 240, origin: 360, badge: '最划算', renews: false },
]

/** App stores sell none. */
export const memberships = forEachChannel(
  (firstId) =>
    PLANS.map(({ months, price, origin, badge, renews }, at) => ({
      goods: { ...nothing, months, renews },
      product: PaymentProduct.of({
        id: firstId + 50 + at,
        name: `VIP ${months}`,
        priceDescription: badge,
        productType: renews ? SUBSCRIPTION : MEMBERSHIP,
        price: price * 100,
        originPrice: origin * 100,
        currencyMark: '¥',
        channelProductId: `vip_${months}${renews ? '_renewing' : ''}`,
        sort: at,
        extra: {
          months,
          price_per_month: (price * 100) / months,
          product_description: renews ? '每月自动续费，可以随时在付款方取消' : '',
        },
      }),
    })),
  [PaymentChannel.weChat, PaymentChannel.alipay],
)

const STORE_CHANNELS = ['2', '3']

/** Whether the app that asks came through an app store. */
export const isFromStore = () => STORE_CHANNELS.includes(tryGetContext()?.req.header('package-channel') ?? '')

/** Copies of the app that came through a store are paid there, all others with WeChat or Alipay. */
export const soldHere = (offers: readonly Offer[]): PaymentProduct[] =>
  offers.map(({ product }) => product).filter((one) => (one.paymentChannel === PaymentChannel.store) === isFromStore())
