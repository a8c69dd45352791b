import { createHash, randomUUID } from 'node:crypto'
import settings from '../../settings.json' with { type: 'json' }
import { NoData } from '../../src/models/chatKinds'
import { ServiceAccount } from '../../src/models/im'
import { int } from '../../src/models/Model'
import { PaymentOrder, PaymentProducts } from '../../src/models/payment'
import { SystemNotice } from '../../src/models/systemNotice'
import { sayFrom, sayToAll } from '../messages/say'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { trForAll } from '../texts'
import type { World } from '../World'
import { moveDiamonds } from './moveDiamonds'
import { firstPackages, type Goods, memberships, PaymentChannel, packages, soldHere } from './packages'
import { extendVip } from './vip'

// What can be bought with real money, and the orders for it.

/** The regular price of a diamond, in hundredths. */
const PRICE_OF_DIAMOND = 10

/** An order as it was made: later changes of a price don't touch it. */
export interface Order extends Goods {
  person: number
  /** In hundredths. */
  price: number
  currencyMark: string
  /** A `PaymentChannel`. */
  payer: number
  at: number
  paidAt: number | null
  /** The payment service will report it in a while. */
  isPaidLate?: boolean
}

declare module '../World' {
  interface World {
    /** By a number that nobody can guess. Payment services name an order by it. */
    orders: Table<Order, string>
  }
}

/**
 * Call when a payment service reports that an order was paid: delivers what was bought. It may report the same payment
 * several times. Only the first report delivers anything.
 */
export const deliver = (world: World, number: string) =>
  world.step(() => {
    const order = world.orders.get(number)
    if (!order) throw new Error('nobody ordered this')
    if (order.paidAt) return
    const isWhole = takeOffer(world, number, order)
    world.orders.change(number, { paidAt: Date.now() })
    if (!world.people.get(order.person)!.hasPaid) {
      world.people.change(order.person, { hasPaid: true })
      sayToAll(world, 'finish_first_charge_package', new NoData(), order.person)
    }
    if (order.months) return extendVip(world, order.person, order.months, order.renews ? number : null)
    const diamonds = isWhole ? order.diamonds : order.price / PRICE_OF_DIAMOND
    moveDiamonds(world, order.person, diamonds, 'topUp')
    const notice = SystemNotice.of({
      title: trForAll('充值成功'),
      desc: `+${diamonds} ${trForAll('钻石')}`,
      extra: { business_type: 1, currency_mark: order.currencyMark, currency_number: order.price / 100 },
    })
    sayFrom(world, ServiceAccount.system, order.person, 'system_notice', notice)
  })

/** Whether the offer for a first top-up was used by another order meanwhile: then this one must not be paid. */
export function isOutdated(world: World, number: string, { isFirst, paidAt, person }: Readonly<Order>): boolean {
  const { hasPaid, firstOrder } = world.people.get(person)!
  return Boolean(isFirst) && paidAt === null && firstOrder !== number && (hasPaid || firstOrder !== undefined)
}

/**
 * Call when somebody pays an order. The offer for a first top-up holds for one order only, also before the payment
 * service has reported it. False: another order has used it.
 */
export function takeOffer(world: World, number: string, order: Readonly<Order>): boolean {
  if (isOutdated(world, number, order)) return false
  if (order.isFirst) world.people.change(order.person, { firstOrder: number })
  return true
}

function weChatData(number: string) {
  const asked = { nonce_str: randomUUID(), prepay_id: number, timestamp: String(Math.floor(Date.now() / 1000)) }
  const sign = createHash('md5')
    .update(Object.values(asked).join('&') + settings.appSecret)
    .digest('hex')
  return { appid: settings.weChatAppId, partner_id: 'lumiq-local', package: 'Sign=WXPay', ...asked, sign }
}

export const orders: CloudModule = {
  tables: ['orders'],

  complete(world) {
    for (const [number, { payer, paidAt, person }] of world.orders.entries()) {
      if (payer !== undefined) continue
      world.orders.change(number, { payer: PaymentChannel.weChat })
      if (paidAt && world.people.has(person)) world.people.change(person, { hasPaid: true })
    }
  },

  serve(api, world) {
    api.get('/v1/payment/products', {}, (me) =>
      answer(PaymentProducts.whole({ products: soldHere(packages), diamondBalance: me.diamonds })),
    )

    api.post('/v1/payment/order', { product_id: int }, (me, { productId }) => {
      const offer = [...packages, ...memberships, ...(me.hasPaid ? [] : firstPackages)].find(
        ({ product }) => product.id === productId,
      )
      if (!offer) return refuse('商品不存在')
      const { product, goods } = offer
      const number = randomUUID()
      const { price, currencyMark, channelProductId, paymentChannel: payer } = product
      world.orders.put(number, {
        person: me.id,
        ...goods,
        price,
        currencyMark,
        payer,
        at: Date.now(),
        paidAt: null,
      })
      const paymentData =
        payer === PaymentChannel.weChat ? weChatData(number) : { pay_url: `cloud:/outside/payer/${number}` }
      return answer(PaymentOrder.whole({ orderNo: number, channelProductId, paymentData }))
    })
  },

  commands: {
    orders: {
      usage: 'orders                    who ordered what for money, and whether it was paid',
      run: ({ world }) =>
        world.orders
          .entries()
          .toSorted(([, one], [, other]) => one.at - other.at)
          .map(([number, { person, diamonds, months, price, paidAt }]) =>
            [
              number,
              person,
              months ? `${months} months` : `${diamonds} diamonds`,
              price / 100,
              paidAt ? 'paid' : 'open',
            ].join('  '),
          )
          .join('\n') || 'no orders yet',
    },
  },
}
