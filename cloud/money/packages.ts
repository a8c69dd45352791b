import { tryGetContext } from 'hono/context-storage'
import { PaymentProduct } from '../../src/models/payment'
import { listById } from '../listById'
import { type CloudText, trForAll } from '../texts'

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

/** The same offers once for each payment channel: an id begins with its number, and ends as in the table. */
const forEachChannel = <Line>(
  table: Readonly<Record<number, Line>>,
  create: (line: Line) => Offer,
  channels: readonly number[] = Object.values(PaymentChannel),
) =>
  channels.flatMap((paymentChannel) =>
    listById(table, (end, line): Offer => {
      const { product, goods } = create(line)
      return { goods, product: product.with({ id: 100 * paymentChannel + end, paymentChannel, sort: end }) }
    }),
  )

/** Diamonds, and their price in whole units. */
const PACKAGES: Record<number, [diamonds: number, price: number]> = {
  0: [60, 6],
  1: [300, 30],
  2: [680, 68],
  3: [1280, 128],
  4: [3280, 328],
  5: [6480, 648],
}

const diamondsFor = (price: number, diamonds: number, isFirst = false): Offer => ({
  goods: { ...nothing, diamonds, isFirst },
  product: PaymentProduct.of({
    name: isFirst ? `${price}元礼包` : String(diamonds),
    description: `${diamonds}钻石`,
    priceDescription: `¥${price}`,
    productType: 1,
    price: price * 100,
    originPrice: diamonds * 10,
    currencyMark: '¥',
    channelProductId: `${isFirst ? 'first' : 'diamonds'}_${diamonds}`,
  }),
})

export const packages = forEachChannel(PACKAGES, ([diamonds, price]) => diamondsFor(price, diamonds))

const FIRST_PRICES = { 80: 1, 81: 6 } as const
export const firstPackages = forEachChannel(FIRST_PRICES, (price) => diamondsFor(price, FIRST_OFFERS[price], true))

/** `origin` is what the months would cost one by one. */
const PLANS: Record<number, { months: number; price: number; origin: number; badge?: CloudText; renews?: true }> = {
  50: { months: 1, price: 25, origin: 30, badge: '连续包月', renews: true },
  51: { months: 1, price: 30, origin: 30 },
  52: { months: 3, price: 78, origin: 90, badge: '多数人的选择' },
  53: { months: 12, price: 240, origin: 360, badge: '最划算' },
}

/** App stores sell none. */
export const memberships = forEachChannel(
  PLANS,
  ({ months, price, origin, badge, renews = false }) => ({
    goods: { ...nothing, months, renews },
    product: PaymentProduct.of({
      name: `VIP ${months}`,
      priceDescription: badge && trForAll(badge),
      productType: renews ? SUBSCRIPTION : MEMBERSHIP,
      price: price * 100,
      originPrice: origin * 100,
      currencyMark: '¥',
      channelProductId: `vip_${months}${renews ? '_renewing' : ''}`,
      extra: {
        months,
        price_per_month: (price * 100) / months,
        product_description: renews ? trForAll('每月自动续费，可以随时在付款方取消') : '',
      },
    }),
  }),
  [PaymentChannel.weChat, PaymentChannel.alipay],
)

const STORE_CHANNELS = ['2', '3']

/** Whether the app that asks came through an app store. */
export const isFromStore = () => STORE_CHANNELS.includes(tryGetContext()?.req.header('package-channel') ?? '')

/** Copies of the app that came through a store are paid there, all others with WeChat or Alipay. */
export const soldHere = (offers: readonly Offer[]): PaymentProduct[] =>
  offers.map(({ product }) => product).filter((one) => (one.paymentChannel === PaymentChannel.store) === isFromStore())
