/*
 * Runs a VipBuyController against the test cloud with a mocked `pay` that answers 'canceled', so
 * no money moves. Each test first waits for the card, because the constructor starts that load
 * without anyone awaiting it. The tests then load again by hand to see what happens to the choice
 * and to a failure.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { PaymentOutcome } from '../payment/PaymentService'
import { paymentMethodOfProduct } from '../payment/paymentMethods'
import { VipBuyController } from './VipBuyController'

async function open() {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const pay = vi.fn(async (): Promise<PaymentOutcome> => 'canceled')
  return { ...cloud, pay, vip: cloud.user.session!.keep(new VipBuyController('连续打招呼', { pay })) }
}

test('a chosen payment method and length stay chosen when the offers are loaded again', async () => {
  const { vip, pay } = await open()
  await expect.poll(() => vip.card.value).not.toBeNull()
  vip.selectProduct(vip.products[2]!)
  vip.setPaymentMethod('alipay')
  await vip.card.load()
  expect(vip.selected.value).toMatchObject({ price: 7800 })
  // The first call sets isPaying before it awaits `pay`, so the second finds it set and returns:
  // one payment for two taps.
  await Promise.all([vip.buy(), vip.buy()])
  expect(pay.mock.calls).toEqual([['alipay', vip.selected.value!.id, vip]])
  expect(paymentMethodOfProduct(vip.selected.value!)).toBe('alipay')
})

test('offers that did not come can be asked for again', async () => {
  const { vip, world } = await open()
  await expect.poll(() => vip.card.value).not.toBeNull()
  vip.card.signal.change(null)
  world.isClosed = true
  await vip.card.load()
  expect(vip.card.failure.value).not.toBeNull()
  world.isClosed = false
  await vip.card.load()
  expect([vip.card.failure.value, vip.products.length]).toEqual([null, 4])
})
