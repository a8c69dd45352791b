/*
 * Tests the first-charge controller with a fake payment service and a real user store. The helpers
 * build an offer from lists of payment methods, with ids that tell which package was paid for. The
 * tests cover which product a tap buys, how the method follows the tab, and when the offer ends or
 * its dialog closes.
 */
import { expect, test, vi } from 'vitest'
import { Layer } from '../../core/layers'
import { atHand, plainScreen } from '../../core/Slot'
import { provideUserStore } from '../../core/UserStore'
import { FirstChargeProduct, PaymentProduct } from '../../models/payment'
import type { PaymentOutcome } from '../payment/PaymentService'
import { PaymentMethod, type PaymentMethodName } from '../payment/paymentMethods'
import { FirstChargeController } from './FirstChargeController'

const TABS = 1
const SIDE_BY_SIDE = 2

/**
 * Makes one product per method with ids counting up: 60 with wechat and alipay gives 60 and 61.
 * Cheap ones start at 10, so the id shows both the group and the method.
 */
const sold = (id: number, methods: PaymentMethodName[]) =>
  methods.map((method, at) => PaymentProduct.of({ id: id + at, name: '礼包', paymentChannel: PaymentMethod[method] }))

function open(uiType: number, cheap: PaymentMethodName[], regular: PaymentMethodName[]) {
  const user = provideUserStore()
  const offer = FirstChargeProduct.of({ uiType, cheapProducts: sold(10, cheap), products: sold(60, regular) })
  // Must come before the controller is made: without an offer in the store it would take the offer
  // for over and close the dialog.
  user.firstChargeOffer.change(offer)
  const pay = vi.fn(async (): Promise<PaymentOutcome> => 'paySuccess')
  const dialog = new Layer('first_charge_dialog', offer, { load: atHand(plainScreen(() => null as never)) })
  return { user, pay, dialog, charge: new FirstChargeController(dialog, { pay }) }
}

// The last column is the id that must be paid for. Null means that no payment may start, because
// the tapped group has no product for the chosen method.
test.each([
  ['the cheap one where it is not sold by this method', SIDE_BY_SIDE, ['alipay'], ['wechat'], 'wechat', true, null],
  ['the cheap one by its only method', SIDE_BY_SIDE, ['alipay'], ['wechat'], 'alipay', true, 10],
  ['the regular one beside it', SIDE_BY_SIDE, ['wechat', 'alipay'], ['wechat', 'alipay'], 'alipay', false, 61],
  ['nothing where there is nothing cheap', TABS, [], ['wechat'], 'wechat', true, null],
] as const)(
  'a tap pays for what lies under the finger: %s',
  async (_, uiType, cheap, regular, method, isCheap, paid) => {
    const { charge, pay } = open(uiType, [...cheap], [...regular])
    charge.selectMethod(method)
    await charge.buy(isCheap)
    expect(pay.mock.calls).toEqual(paid === null ? [] : [[method, paid, charge]])
    charge.dispose()
  },
)

test('a tab chooses a method that it has; a payment ends the offer, a change of mind does not', async () => {
  const { charge, pay, user, dialog } = open(TABS, ['alipay'], ['wechat'])
  // The controller starts with wechat, which the cheap tab lacks here, so it moves to the first
  // method on offer.
  expect(charge.method.value).toBe('alipay')
  charge.selectTab(false)
  expect(charge.method.value).toBe('wechat')
  // Holds for the next payment alone; those after it succeed again.
  pay.mockResolvedValueOnce('canceled')
  await charge.buy(false)
  expect([user.firstChargeOffer.value !== null, charge.isPaying.value]).toEqual([true, false])
  // The second tap comes while the first payment runs and is dropped. With the canceled one
  // before, that makes two calls and not three.
  await Promise.all([charge.buy(false), charge.buy(false)])
  expect([pay.mock.calls.length, user.firstChargeOffer.value]).toEqual([2, null])
  charge.dispose()
  dialog.dispose()
})

test('an offer that was taken up elsewhere goes, but not below a payment', async () => {
  const { charge, pay, user, dialog } = open(TABS, ['wechat'], ['wechat'])
  const close = vi.spyOn(dialog, 'close')
  // The offer vanishes in the middle of the payment. The dialog has to stay until that has ended,
  // and then close exactly once.
  pay.mockImplementationOnce(async () => {
    user.firstChargeOffer.change(null)
    expect(close).not.toHaveBeenCalled()
    return 'canceled'
  })
  await charge.buy(true)
  expect(close).toHaveBeenCalledOnce()
  charge.dispose()
  dialog.dispose()
})
