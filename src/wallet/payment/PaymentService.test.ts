/*
 * Tests what happens to money when answers get lost, come late or reach the wrong session. A fake
 * store and a test cloud take the two sides of a purchase, and the tests read the diamonds from
 * the server's world or from the user store. The balance tests change the amount on the server
 * behind the app's back, so that a number on display shows where it came from.
 */
import { expect, test, vi } from 'vitest'
import { noteStorePurchase } from '../../../cloud/money/appStore'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Controller } from '../../core/Controller'
import { cancelDebounce } from '../../core/throttle'
import { type DataKind, shareChanges } from '../../core/upToDate'
import { ApiResponse } from '../../net/ApiResponse'
import type { AppStore, StorePurchase } from '../../platform/payments/AppStore'
import { refreshDiamondBalance, takeDiamondBalance } from '../refreshDiamondBalance'
import { updateDiamondBalance } from '../updateDiamondBalance'
import { PaymentService } from './PaymentService'

class Page extends Controller {}

/** Tells of what is not completed whenever somebody listens anew. */
function openStore() {
  // A purchase stays in `open` until `complete` takes it out. Listening starts with `tellAgain`,
  // so a service made later hears of what an earlier one has left behind.
  const open: StorePurchase[] = []
  let ordered = ''
  let tell: (purchase: StorePurchase) => void = () => {}
  const store: AppStore = {
    // Remembers the order number, which `sell` then writes on the purchase.
    buy: async (orderNo) => Boolean((ordered = orderNo)),
    complete: async (purchase) => void open.splice(open.indexOf(purchase), 1),
    listen(hear) {
      tell = hear
      store.tellAgain()
      return () => {}
    },
    tellAgain: () => open.forEach((purchase) => void tell(purchase)),
  }
  const sell = (purchaseId: string) => {
    const purchase: StorePurchase = { orderNo: ordered, purchaseId, status: 'purchased' }
    open.push(purchase)
    tell(purchase)
  }
  return { store, open, sell, ordered: () => ordered }
}

test('what a store sold stays open until the server has taken it, and goes to who ordered it', async () => {
  const { signIn, world, lose } = await startTestCloud()
  const { store, open, sell, ordered } = openStore()
  // Called once for each person; both services share the same store, as two runs of the app on one
  // phone would.
  const start = () =>
    new PaymentService({
      store,
      openPaymentTab: () => null,
      payWithWeChat: async () => ({ errCode: -2 }),
      listenLifecycle: () => () => {},
    })
  const diamonds = (id: number) => world.people.get(id)!.diamonds
  const mei = await signIn()
  const payments = start()
  const page = new Page()
  expect(await payments.pay('apple', 200, page)).toBe('startSuccess')
  noteStorePurchase(world, ordered())

  // The cloud has noted no purchase with this id, so the service must not complete it. It is taken
  // out by hand below, to leave only the real one.
  sell('a stranger made this up')
  await expect.poll(() => open).toHaveLength(1)
  open.pop()
  // Calls to this path get no answer until `found` is called. The service is disposed before that,
  // so the paid purchase is still open when the next person signs in.
  const found = lose('/api/v1/payment/order/apple/finish')
  sell(world.storePurchases.get(ordered())!.id)
  payments.dispose()
  found()

  const bo = await signIn()
  const before = diamonds(bo.id)
  const lost = lose('/api/v1/payment/order/apple/finish')
  // Hears of the open purchase as soon as it listens, while the server is still out of reach.
  const again = start()
  setTimeout(lost, 300) // it comes by itself once the server answers again
  await expect.poll(() => open).toEqual([])
  // The 60 diamonds belong to the person who ordered, although somebody else was signed in when
  // the purchase was completed.
  expect([diamonds(mei.id) - mei.diamonds, diamonds(bo.id) - before]).toEqual([60, 0])
  for (const one of [again, page]) one.dispose()
})

test('a balance that is told shows at once; without one the server is asked once, when all is quiet', async () => {
  const { signIn, user, world } = await startTestCloud()
  const me = await signIn()
  // No answer below carries a 7, so it can only show up once the server has really been asked.
  world.step(() => void world.people.change(me.id, { diamonds: 7 }))
  // Made before the 250 but handed over after it: an older answer must not replace a newer one.
  const beforeAll = ApiResponse.success(300)
  updateDiamondBalance(ApiResponse.success(250))
  updateDiamondBalance(beforeAll) // late
  expect(user.diamonds.peek()).toBe(250)
  // From here on the delayed refresh waits for the clock to be moved by hand.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Neither of these holds a balance, so the old one stays on display and the server has to be
  // asked.
  for (const balance of [undefined, null]) updateDiamondBalance(balance)
  expect(user.diamonds.peek()).toBe(250)
  // Zero is a balance like any other and must not be taken for a missing one.
  updateDiamondBalance(ApiResponse.success(0))
  expect(user.diamonds.peek()).toBe(0)
  vi.advanceTimersByTime(3000)
  vi.useRealTimers()
  await expect.poll(() => user.diamonds.peek()).toBe(7)
  // Leaves no delayed refresh behind for the next test.
  cancelDebounce('refreshBalance')
})

test('what is spent in one tab is missing in the other', async () => {
  const { signIn, user, world } = await startTestCloud()
  const me = await signIn()
  const told: string[] = []
  let hear: (kind: DataKind) => void = () => {}
  // Stands in for the other tabs: `told` collects what this one tells them, and `hear` plays a
  // message from them.
  shareChanges({ tell: (kind) => void told.push(kind), listen: (run) => void (hear = run) })
  takeDiamondBalance(ApiResponse.success({ diamondBalance: me.diamonds })) // with the answer to something else
  world.step(() => void world.people.change(me.id, { diamonds: 5 }))
  // The message names only the kind of data, not the amount, so this tab has to fetch the 5
  // itself.
  hear('balance')
  await expect.poll(() => user.diamonds.peek()).toBe(5)
  updateDiamondBalance(ApiResponse.success(4))
  // Three balances have come in, but only one message went out. If hearing led to telling, two
  // tabs would keep answering each other.
  expect(told).toEqual(['balance'])
})

test('a balance whose request got no answer is asked for again, whatever the browser says of the network', async () => {
  // A short timeout, so that the lost request fails soon.
  const { signIn, user, world, lose } = await startTestCloud({ timeout: 500 })
  const me = await signIn()
  const mend = lose('/api/v1/wallet/balance')
  expect((await refreshDiamondBalance())?.isSuccess).toBe(false)
  world.step(() => void world.people.change(me.id, { diamonds: 66 }))
  mend()
  // Nobody asks again here: the 66 has to arrive by itself after the failed request.
  await expect.poll(() => user.diamonds.peek()).toBe(66)
})
