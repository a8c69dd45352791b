/*
 * Runs random purchases, payments and draws against a cloud whose connections are cut and which is
 * killed meanwhile, and keeps its own books beside it. `sure` sends what must happen exactly once,
 * `asked` repeats plain reads, and the steps note in `own`, `bag` and `days` what the answers
 * promise. At the end the balance, its history, the packs, crystals, gifts, draws and frames are
 * fetched and must agree with these notes.
 */
import { expect, test } from 'vitest'
import { crystal } from '../../cloud/gifts/giftCatalogue'
import { PACK_PRICE } from '../../cloud/luckyTree/prizes'
import { changeTree } from '../../cloud/luckyTree/trees'
import { moveDiamonds } from '../../cloud/money/moveDiamonds'
import { startLogin } from '../../cloud/people/logins'
import { addPerson } from '../../cloud/people/people'
import { startKillableCloud } from '../../testing/startKillableCloud'
import { setStorage } from '../core/LocalStore'
import { provideUserStore } from '../core/UserStore'
import { fetchGiftPacket } from '../gift/giftApi'
import {
  breakLuckyBox,
  buyFertilizer,
  buyLuckyStoreItem,
  drawFertilizer,
  fetchLuckyStoreInfo,
  fetchLuckyTreeInfo,
  fetchLuckyTreeRecords,
} from '../mission/luckyTree/luckyTreeApi'
import type { LTPrisesModel } from '../models/luckyTree'
import { UserTokenModel } from '../models/session'
import { DressupKind } from '../models/shop'
import type { ApiResponse } from '../net/ApiResponse'
import { AppRequest } from '../net/AppRequest'
import { MemoryBox } from '../platform/KeyValueBox'
import { buyDressupItem, fetchDressupProps, fetchMallProducts } from './dressUp/shopApi'
import { createPaymentOrder, fetchBalanceHistory, fetchPaymentProducts } from './payment/paymentApi'
import { refreshDiamondBalance } from './refreshDiamondBalance'

const STEPS = 500
/**
 * Frames, packs and draws are bought without a look at the balance. This has to last for all
 * steps, as `sure` accepts no answer with an error.
 */
const DIAMONDS = 100_000
const PACKS = 50
const CRYSTALS = 200

test('500 orders, purchases and draws outlive cut connections and killed clouds: what was paid is what is there', async () => {
  // What the person is given here must match the start of `own` below.
  const cloud = await startKillableCloud((world) => {
    const { id } = addPerson(world, { nickname: '梅', isRegistered: true, hasPaid: true })
    moveDiamonds(world, id, DIAMONDS, 'byHand')
    changeTree(world, id, { packs: PACKS, crystals: CRYSTALS })
    return { id, token: startLogin(world, id) }
  })
  setStorage(new MemoryBox())
  // On a busy machine a new cloud takes its time.
  AppRequest.init({ baseURL: cloud.url, timeout: 10_000 })
  const user = provideUserStore()
  user.setToken(UserTokenModel.of({ accessToken: cloud.token, userId: cloud.id, accessTokenExpireSeconds: 3600 }))

  /**
   * What somebody asks for is done once, whatever happens to the connection. A busy machine may need longer to start the next
   * cloud than a request waits; the same request again is no second one.
   */
  async function sure<T>(ask: () => Promise<ApiResponse<T>>): Promise<T> {
    // Not awaited yet, so that the trouble comes while the request is under way.
    const asking = ask()
    await cloud.makeTrouble(10)
    let answer = await asking
    // Unclear means that it may or may not have been done, so the same is asked again. Any other
    // answer ends the loop and must carry no error message.
    while (answer.status === 'unclear') answer = await ask()
    expect(answer.errorMessage).toBe('')
    return answer.data!
  }
  // Asks until an answer has data, without looking at why an earlier one had none.
  const asked = async <T>(ask: () => Promise<ApiResponse<T>>): Promise<T> => (await ask()).data ?? asked(ask)

  const any = <T>(items: readonly T[]) => items[Math.floor(Math.random() * items.length)]!
  const { products } = await asked(fetchPaymentProducts)
  // Skus without a number of days are left out, because `days` adds up days per frame. `frame`
  // keeps the id of the frame, while `id` is that of the sku.
  const frames = (await asked(() => fetchMallProducts(DressupKind.avatarFrame))).products.flatMap((frame) =>
    frame.skus.filter(({ days }) => days > 0).map((sku) => ({ frame: frame.id, ...sku })),
  )
  const goods = (await asked(fetchLuckyStoreInfo)).product

  // What somebody who notes down every answer expects to have.
  const own = { diamonds: DIAMONDS, packs: PACKS, crystals: CRYSTALS, draws: 0 }
  // Counts by prize id; `days` below holds the bought days by frame id.
  const bag = new Map<number, number>()
  const days = new Map<number, number>()
  const add = (sums: Map<number, number>, id: number, count: number) => sums.set(id, (sums.get(id) ?? 0) + count)
  function take(prizes: readonly LTPrisesModel[]) {
    // Crystals are no gifts in the bag. The steps count them in `own.crystals`.
    for (const { prizeId, num } of prizes) if (prizeId !== crystal.id) add(bag, prizeId, num)
  }

  /** Providers report a payment several times, until the cloud has answered. Now and then they take ten seconds. */
  async function report(number: string) {
    const when = any(['now', 'now', 'now', 'late'])
    const say = () => fetch(`${cloud.url}/outside/payer/${number}/${when}`, { method: 'POST' }).catch(() => null)
    // Two reports of one payment run at the same time. A cut connection gives null instead of an
    // error, so waiting for both cannot fail.
    const saying = [say(), say()]
    await cloud.makeTrouble(10)
    await Promise.all(saying)
    // However many reports it takes, `topUp` adds the diamonds once; a payment counted twice shows
    // in the final balance.
    while (!(await say())?.ok);
  }

  // What is picked at random is picked before `sure` is called, so that a repeated request asks
  // for the same thing.
  const steps = [
    async function topUp() {
      const product = any(products)
      const { orderNo } = await sure(() => createPaymentOrder(product.id))
      // An order that was never paid must not change the balance.
      if (Math.random() < 0.3) return // the payment tab was closed
      await report(orderNo)
      own.diamonds += Number(product.name)
    },
    async function buyFrame() {
      const sku = any(frames)
      await sure(() => buyDressupItem(sku.id))
      own.diamonds -= sku.price
      add(days, sku.frame, sku.days)
    },
    async function draw() {
      const times = any([1, 10])
      // Packs that are lacking are bought along with the draw. With 4 packs and 10 draws, 6 are
      // missing: 6 are paid for, and 4 + 6 - 10 leaves 0.
      const missing = Math.max(0, times - own.packs)
      const { prize, luckValuePrize, drawPrize } = await sure(() => drawFertilizer(times, true, 0, 0))
      take([...prize, ...luckValuePrize, ...drawPrize])
      own.diamonds -= missing * PACK_PRICE
      own.packs += missing - times
      // Ten draws at once bring one crystal, a single draw none.
      own.crystals += Math.floor(times / 10)
      // Counted per request and not per prize: ten at once are one record in the list compared
      // below.
      own.draws++
    },
    async function buyPacks() {
      await sure(() => buyFertilizer(10, 0))
      own.diamonds -= 10 * PACK_PRICE
      own.packs += 10
    },
    async function openBox() {
      // A count of 0 is as good as none, so a box that has been used up is not opened again.
      const [box] = goods.filter(({ isBox, id }) => isBox && bag.get(id))
      if (!box) return
      take(await sure(() => breakLuckyBox(box.id, 1, 0)))
      add(bag, box.id, -1)
    },
    async function spendCrystals() {
      const item = any(goods)
      if (item.pumpkinCost > own.crystals) return
      take((await sure(() => buyLuckyStoreItem(item.id, 0))).prize)
      own.crystals -= item.pumpkinCost
    },
  ]
  // One step after the other, since the books are right only when the answer before has been
  // noted.
  for (let at = 0; at < STEPS; at++) await any(steps)()
  // Without enough cuts and kills the run would prove nothing about them.
  expect(cloud.countTroubles()).toBeGreaterThan(15)

  // Polled, because a single request may bring no balance.
  await expect.poll(async () => (await refreshDiamondBalance())?.data?.diamondBalance).toBe(own.diamonds)
  let sum = 0
  for (let next: string | null = null; ; ) {
    const page = await asked(() => fetchBalanceHistory(next))
    sum += page.items.reduce((total, { changeAmount }) => total + changeAmount, 0)
    if (!(next = page.next)) break
  }
  // The sum starts at 0, so the history must also contain the diamonds given at the start, and no
  // entry twice.
  expect(sum).toBe(own.diamonds)

  const { fertilizerNum } = await asked(() => fetchLuckyTreeInfo({ giftId: 0, timestamp: 0 }))
  expect([fertilizerNum, (await asked(fetchLuckyStoreInfo)).pumpkin]).toEqual([own.packs, own.crystals])
  const held = await asked(() => fetchGiftPacket('room', 0))
  // Drops zeros and sorts by id: an opened box stays in `bag` with 0 and would otherwise differ
  // from a list that leaves it out.
  const sorted = (sums: Iterable<readonly [number, number]>) =>
    [...sums].filter(([, n]) => n).toSorted(([a], [b]) => a - b)
  expect(sorted(held.map(({ id, count }) => [id, count] as const))).toEqual(sorted(bag))
  let draws = 0
  for (let next: string | null = null; ; ) {
    const page = await asked(() => fetchLuckyTreeRecords(next))
    draws += page.items.length
    if (!(next = page.next)) break
  }
  expect(draws).toBe(own.draws)
  const worn = await asked(() => fetchDressupProps(DressupKind.avatarFrame))
  // Some time has passed since the purchase, so the rest is rounded up to whole days: 30 days
  // bought a minute ago are 29.999 and count as 30. Several purchases of one frame have to add up.
  const daysLeft = worn.map(
    ({ prop, expireTime }) => [prop.id, Math.ceil((expireTime - Date.now()) / 86_400_000)] as const,
  )
  expect(sorted(daysLeft)).toEqual(sorted(days))
  user.clearSession()
})
