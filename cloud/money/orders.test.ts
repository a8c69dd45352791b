/*
 * Runs purchases from order to diamonds or membership against a test cloud. Orders are made
 * through the app's own payment functions, then paid by posting to the payment page as its buttons
 * do, and the results are read from the world or from the app's history and banner. Payments that
 * arrive late and renewals need the clock turned forward before they show. Between them the tests
 * hold two rules: an order delivers once, and the first top-up offer serves one order.
 */
import { expect, test, vi } from 'vitest'
import { fetchFirstChargeBanner } from '../../src/wallet/firstCharge/firstChargeOffer'
import {
  createPaymentOrder,
  fetchBalanceHistory,
  fetchPaymentProducts,
  finishStoreOrder,
} from '../../src/wallet/payment/paymentApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { turnForward } from '../residents/clock'
import { deliver } from './orders'
import { firstPackages, memberships, PaymentChannel } from './packages'

/**
 * `balance` reads the world anew on each call, so a test must keep the value from before a payment
 * itself. `pay` resolves when the page has answered, which for 'late' is before anything is
 * delivered.
 */
async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  const products = (await fetchPaymentProducts()).data!.products
  const balance = () => cloud.world.people.get(me.id)!.diamonds
  const pay = (number: string, when = 'now') =>
    cloud.site.request(`/outside/payer/${number}/${when}`, { method: 'POST' })
  return { ...cloud, me, products, balance, pay }
}

test('what was paid arrives once, however often it is said, and the history adds up', async () => {
  const { products, balance, pay, lose, world } = await start()
  const before = balance()
  const found = lose('/api/v1/payment/order')
  const lost = createPaymentOrder(products[1]!.id)
  setTimeout(found, 100)
  const orders = [await lost, await createPaymentOrder(products[0]!.id)]
  // Two calls leave two orders, although the route was lost during the first. Ordering alone
  // brings no diamonds.
  expect([balance(), world.orders.count()]).toEqual([before, 2])
  // Each of these payments is itself reported twice, so an order hears of its payment six times.
  // Only the first report counts: 300 + 60 = 360.
  for (const { data } of orders) await Promise.all([pay(data!.orderNo), pay(data!.orderNo), pay(data!.orderNo)])
  expect(balance() - before).toBe(360)
  const { items } = (await fetchBalanceHistory(null)).data!
  expect(items.slice(0, 2).map((one) => [one.changeReason, one.changeAmount])).toEqual([
    ['钻石充值', 60],
    ['钻石充值', 300],
  ])
  // Holds only if each change of diamonds has its ledger entry, including those from before the
  // payments.
  expect(items.reduce((sum, one) => sum + one.changeAmount, 0)).toBe(balance())
})

test('nobody pays what nobody ordered, and nothing is ordered that is not on offer', async () => {
  const { balance, pay, world } = await start()
  const before = balance()
  expect((await createPaymentOrder(1_000_000)).isSuccess).toBe(false)
  expect((await pay('nothing')).status).toBe(404)
  expect([balance(), world.orders.count()]).toEqual([before, 0])
})

test('a payment service that takes its time is heard as well', async () => {
  const { products, balance, pay, world } = await start()
  const before = balance()
  const { data } = await createPaymentOrder(products[0]!.id)
  await pay(data!.orderNo, 'late')
  expect(balance()).toBe(before)
  // As long as the page's delay for a late payment, so the planned report falls due.
  turnForward(world, 10_000)
  expect(balance() - before).toBe(60)
})

test('the offer for a first top-up is good for one payment, also when several were ordered', async () => {
  const { balance, pay, products } = await start()
  const { cheapProducts, products: regular } = (await fetchFirstChargeBanner()).data!
  const before = balance()
  // Both orders must exist before either is paid: afterwards the order route no longer finds first
  // offers for this person, as the last lines check.
  const orders = [await createPaymentOrder(cheapProducts[0]!.id), await createPaymentOrder(regular[0]!.id)]
  const answers = [await pay(orders[0]!.data!.orderNo), await pay(orders[1]!.data!.orderNo)]
  expect(answers.map(({ status }) => status)).toEqual([204, 410])
  expect(balance() - before).toBe(60)
  expect((await fetchFirstChargeBanner()).data!.products).toEqual([])
  expect((await createPaymentOrder(regular[0]!.id)).isSuccess).toBe(false)
  expect((await createPaymentOrder(products[0]!.id)).isSuccess).toBe(true)
})

test('a membership that renews leaves an order each month, until it is ended on its payment page', async () => {
  const { me, pay, world, site } = await start()
  const until = () => world.people.get(me.id)!.vipUntil
  const orders = () => world.orders.values().map(({ price, paidAt }) => [price, paidAt !== null])
  const renewing = memberships.find(({ goods }) => goods.renews)!.product
  const { data } = await createPaymentOrder(renewing.id)
  await pay(data!.orderNo)
  const link = () =>
    world.messages.values().flatMap(({ data: text }) => String(text).match(/outside\/payer\/[\w-]+/g) ?? [])
  // One link, though the payment was reported twice: the second report returns before it reaches
  // the membership.
  expect(link()).toEqual([`outside/payer/${data!.orderNo}`])
  const first = until()
  // `turnForward` takes a span, so the moment is turned into one. The extra second goes past the
  // end, where the renewal is due.
  const goOnTo = (time: number) => turnForward(world, time - Date.now() + 1000)
  goOnTo(first)
  expect(until()).toBeGreaterThan(first)
  expect(orders()).toEqual([
    [2500, true],
    [2500, true],
  ])

  const [page] = link().slice(-1)
  expect(await (await site.request(`/${page}`)).text()).toContain('关闭自动续费')
  expect((await site.request(`/${page}/end`, { method: 'POST' })).status).toBe(204)
  const second = until()
  goOnTo(second)
  expect([until(), orders().length]).toEqual([second, 2])
})

test('a membership from the 31st ends on the last day of short months, and on the 31st again', async () => {
  const { me, pay, world } = await start()
  const clock = vi.spyOn(Date, 'now').mockReturnValue(new Date(2027, 0, 31, 12).getTime())
  const { data } = await createPaymentOrder(memberships.find(({ goods }) => goods.renews)!.product.id)
  await pay(data!.orderNo)
  // Each end is read before time moves past it, so the three are the first payment's and those of
  // two renewals. From 31 January a month is cut to 28 February. Counting on from that date would
  // give 28 March, not the 31st expected here.
  const ends = [1, 2, 3].map(() => {
    const { vipUntil } = world.people.get(me.id)!
    turnForward(world, vipUntil - Date.now() + 1000)
    return new Date(vipUntil).toLocaleDateString('sv')
  })
  expect(ends).toEqual(['2027-02-28', '2027-03-31', '2027-04-30'])
  clock.mockRestore()
})

test.each([
  [PaymentChannel.weChat, 'late'],
  [PaymentChannel.store, 'now'],
])('payment channel %i, which says %s that it was paid, sells the first top-up once', async (channel, when) => {
  const { balance, pay, world, me } = await start()
  const before = balance()
  // Taken from the full table because the order route accepts products of any channel. The first
  // match is the offer at 1, which brings 60 diamonds.
  const { id } = firstPackages.find(({ product }) => product.paymentChannel === channel)!.product
  const orders: string[] = []
  for (let tab = 0; tab < 3; tab++) orders.push((await createPaymentOrder(id)).data!.orderNo)
  // Neither case has delivered anything yet, so the refusal of the second order rests on
  // `firstOrder` alone. The first order may be paid again because it holds the offer itself.
  const statuses = [await pay(orders[0]!, when), await pay(orders[1]!, when), await pay(orders[0]!, when)]
  expect(statuses.map(({ status }) => status)).toEqual([204, 410, 204])
  turnForward(world, 10_000)
  // Store purchases deliver only when the app confirms them. For WeChat this table is empty and
  // the loop does nothing.
  for (const [order, { id: purchase }] of world.storePurchases.entries()) await finishStoreOrder(purchase, order)
  expect(balance() - before).toBe(60)
  // Of two that were under way in an older version, the second brings what its price buys.
  deliver(world, orders[2]!)
  // The third order lost the offer, so it is counted at the regular price: 100 hundredths / 10 =
  // 10 diamonds, on top of the 60.
  expect(balance() - before).toBe(70)
  expect(world.people.get(me.id)!.firstOrder).toBe(orders[0])
})
