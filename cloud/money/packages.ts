import { PaymentProduct } from '../../src/models/payment'

const WECHAT = 3
const ALIPAY = 4

interface Package {
  diamonds: number
  /** In hundredths. */
  price: number
}

const PACKAGES: readonly Package[] = [
  { diamonds: 60, price: 600 },
  { diamonds: 300, price: 3000 },
  { diamonds: 680, price: 6800 },
  { diamonds: 1280, price: 12800 },
  { diamonds: 3280, price: 32800 },
  { diamonds: 6480, price: 64800 },
]

// Numbers below belong to the offers for a first top-up.
const FIRST_ID = 100

/** What everybody can buy, once for each payer. */
export const packages: readonly PaymentProduct[] = [WECHAT, ALIPAY].flatMap((paymentChannel) =>
  PACKAGES.map(({ diamonds, price }, at) =>
    PaymentProduct.of({
      id: FIRST_ID * paymentChannel + at,
      name: String(diamonds),
      description: `${diamonds}钻石`,
      priceDescription: `¥${price / 100}`,
      productType: 1,
      price,
      originPrice: price,
      currencyMark: '¥',
      paymentChannel,
      channelProductId: `diamonds_${diamonds}`,
      sort: at,
    }),
  ),
)

export const isPaidByWeChat = ({ paymentChannel }: PaymentProduct) => paymentChannel === WECHAT

export const diamondsOf = ({ name }: PaymentProduct) => Number(name)
