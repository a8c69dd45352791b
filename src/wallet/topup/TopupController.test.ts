/*
 * Runs `TopupController` with a real `PaymentService` against a test cloud; only the payment
 * providers are replaced. `open` signs in, builds both and waits until the products have loaded,
 * so each test starts with a package chosen. The tests then read the orders that reached the cloud
 * and the calls made to the fake tab.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { PaymentResult } from '../../platform/payments/showPaymentPage'
import { PaymentService } from '../payment/PaymentService'
import { paymentMethodOfProduct } from '../payment/paymentMethods'
import { TopupController } from './TopupController'

async function open() {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const tab = { goTo: vi.fn(() => true), close: vi.fn() }
  // Does nothing until `payWithWeChat` has been called, which puts the resolver of its promise
  // here. An answer given earlier is lost.
  let answer = (_: PaymentResult) => {}
  const providers = {
    openPaymentTab: vi.fn((): typeof tab | null => tab),
    payWithWeChat: () => new Promise<PaymentResult>((end) => (answer = end)),
    store: null,
    listenLifecycle: () => () => {},
  }
  const payments = cloud.user.session!.keep(new PaymentService(providers))
  const topup = cloud.user.session!.keep(new TopupController('', payments))
  await expect.poll(() => topup.products.value).not.toBeNull()
  return { ...cloud, topup, tab, providers, answer: (errCode: number) => answer({ errCode }) }
}

test('another payment method keeps the chosen package, but only if it is on offer', async () => {
  const { topup } = await open()
  topup.select(topup.products.value![2]!)
  topup.selectMethod('alipay')
  expect(topup.selectedProduct).toMatchObject({ price: 6800, paymentChannel: 4 })
  // Leaves the 6800 package on offer for Alipay alone, so the switch back to WeChat finds no
  // package of that price.
  topup.products.signal.edit((all) =>
    all!.filter((product) => product.price !== 6800 || paymentMethodOfProduct(product) === 'alipay'),
  )
  topup.selectMethod('wechat')
  expect(topup.selectedProduct).toBeNull()
})

test('two quick taps make one order, and who left can try again', async () => {
  const { topup, world, answer } = await open()
  const first = topup.buy()
  // Returns at once: the first call set `isPaying` before it first waited.
  await topup.buy()
  await expect.poll(() => world.orders.count()).toBe(1)
  // The order can be counted before the client has gone on to `payWithWeChat`. The poll therefore
  // repeats the answer -2, canceled, until a waiting payment takes it.
  const isPaying = () => {
    answer(-2)
    return topup.isPaying.value
  }
  await expect.poll(isPaying).toBe(false)
  await first
  void topup.buy()
  await expect.poll(() => world.orders.count()).toBe(2)
})

test('the payment tab opens with the tap, and closes if the order fails', async () => {
  const { topup, tab, providers, world } = await open()
  topup.selectMethod('alipay')
  const paying = topup.buy()
  // Checked before `paying` is awaited, as the tab has to open within the tap and not after the
  // order.
  expect(providers.openPaymentTab).toHaveBeenCalledOnce()
  await paying
  expect(tab.goTo).toHaveBeenCalledWith(expect.stringContaining(String(world.orders.keys()[0])))
  // Moves each id up by a million, so that the next order names a package the server does not
  // have.
  topup.products.signal.edit((all) => all!.map((product) => product.with({ id: product.id + 1_000_000 })))
  topup.selectedId.value = topup.products.value![0]!.id
  await topup.buy()
  // The first payment left its tab open, so the one `close` belongs to the failed order.
  expect([tab.close.mock.calls.length, topup.isPaying.value]).toEqual([1, false])
})
