/*
 * Plays the lucky tree through the app's own API functions against a test cloud, and compares the
 * answers with what the cloud's world then holds. A test that needs a cloud calls `start` for one
 * of its own, sets the tree with `have`, acts, and looks at `backpack` and `tree`. Two need no
 * cloud: one checks the steps of luck, the other works out from the prize tables that a pack
 * brings less than it costs.
 */
import { expect, test, vi } from 'vitest'
import {
  breakLuckyBox,
  buyFertilizer,
  buyLuckyStoreItem,
  drawFertilizer,
  fetchLuckyTreeInfo,
  fetchLuckyTreeRecords,
} from '../../src/mission/luckyTree/luckyTreeApi'
import type { LTPrisesModel } from '../../src/models/luckyTree'
import { startTestCloud } from '../../testing/startTestCloud'
import { crystal, goldApple } from '../gifts/giftCatalogue'
import { dayOf } from '../time'
import {
  ALL_SHARES,
  contentsOf,
  goods,
  LUCK_TOTAL,
  luckPrizes,
  mainPrizeOf,
  type Odds,
  PACK_PRICE,
  poolWith,
  weeklyPrize,
} from './prizes'
import { changeTree, reachedPrizes, treeOf } from './trees'

const ROOM = 1
/**
 * `shownPrizeOf` takes gift id 0 as today's main prize, so these draws are not refused for an
 * outdated one.
 */
const draw = (times: number, autoBuy = false) => drawFertilizer(times, autoBuy, 0, ROOM)

async function start(diamonds = 0) {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ diamonds })
  const backpack = () =>
    Object.fromEntries(cloud.world.backpacks.entries({ under: [me.id] }).map(([[, id], n]) => [id, n]))
  // Goes through `changeTree`, so what `tree` leaves out stays as it was: a new person still has 3
  // packs unless `packs` is given.
  const have = (tree: Parameters<typeof changeTree>[2]) => cloud.world.step(() => changeTree(cloud.world, me.id, tree))
  return { ...cloud, me, backpack, have, tree: () => treeOf(cloud.world, me.id) }
}

function sumOf(prizes: readonly LTPrisesModel[]) {
  const sums: Record<number, number> = {}
  // Crystals are left out because they are counted at the tree, not in the backpack. The same gift
  // may both fall and come for luck, so equal ids are added up.
  for (const { prizeId, num } of prizes) if (prizeId !== crystal.id) sums[prizeId] = (sums[prizeId] ?? 0) + num
  return sums
}

test('what falls, and what luck and the week bring, lies in the backpack and in the records', async () => {
  const { have, backpack, tree } = await start()
  // With 10 already in `triedTimes`, luck rises by 10 and not by 20: from 110 to exactly 120,
  // where the golden apple waits. The week goes from 95 to 105 and so passes 100.
  have({ packs: 130, luck: 110, weeklyDraws: 95, triedTimes: [10] })
  const { data } = await draw(10)
  const { prize, luckValuePrize, drawPrize } = data!
  expect(Object.values(sumOf(prize)).reduce((sum, num) => sum + num, 0)).toBe(10)
  expect(luckValuePrize.map((one) => [one.luckValue, one.prizeId, one.isBox])).toEqual([[120, goldApple.id, true]])
  expect(drawPrize.map((one) => one.prizeId)).toEqual([weeklyPrize.gift.id])
  expect([data!.fertilizerNum, data!.currentLuckValue, data!.weeklyDrawCount, tree().crystals]).toEqual([
    120, 120, 105, 1,
  ])
  const all = [...prize, ...luckValuePrize, ...drawPrize]
  expect(backpack()).toEqual(sumOf(all))
  const records = (await fetchLuckyTreeRecords(null)).data!.items
  expect(records.map((one) => [one.times, sumOf(one.prize)])).toEqual([[10, sumOf(all)]])
  // The week's gift comes once.
  expect((await draw(1)).data!.drawPrize).toEqual([])
})

test('without packs nothing falls, unless the missing ones are bought', async () => {
  const { have, backpack, tree, user } = await start(7 * PACK_PRICE)
  have({ packs: 3 })
  expect([(await draw(10)).code, backpack(), tree().packs]).toEqual([2004, {}, 3])
  // The 7 missing packs cost 7 × 20 = 140 diamonds, which is all there is. The next purchases are
  // refused and must not add packs.
  expect((await draw(10, true)).data?.fertilizerNum).toBe(0)
  expect([(await draw(10, true)).code, (await buyFertilizer(1, ROOM)).code, tree().packs]).toEqual([2000, 2000, 0])
  expect((await draw(7)).isSuccess).toBe(false)
  expect(user.isLoggedIn).toBe(true)
})

test('a box is opened once for each there is, and what was inside takes its place', async () => {
  const { world, me, backpack } = await start()
  world.step(() => world.backpacks.put([me.id, goldApple.id], 2))
  // Three out of two is refused as a whole: opening both below would fail if an apple were already
  // gone.
  expect((await breakLuckyBox(goldApple.id, 3, ROOM)).isSuccess).toBe(false)
  const { data } = await breakLuckyBox(goldApple.id, 2, ROOM)
  expect(backpack()).toEqual(sumOf(data!))
  expect((await breakLuckyBox(goldApple.id, 1, ROOM)).isSuccess).toBe(false)
  // A rose has nothing inside.
  world.step(() => world.backpacks.put([me.id, 2], 1))
  expect((await breakLuckyBox(2, 1, ROOM)).isSuccess).toBe(false)
})

test('crystals buy what they are enough for', async () => {
  const { have, backpack, tree } = await start()
  const [bear, price] = goods.find(([{ id }]) => id === 4)!
  have({ crystals: price + 1 })
  expect((await buyLuckyStoreItem(bear.id, ROOM)).data).toMatchObject({ pumpkin: 1 })
  expect([(await buyLuckyStoreItem(bear.id, ROOM)).isSuccess, backpack(), tree().crystals]).toEqual([
    false,
    { [bear.id]: 1 },
    1,
  ])
})

test.each([
  [19, 20, [20]],
  [20, 21, []],
  [110, 130, [120]],
  [190, 190 + 30, [200, 20]],
  [0, LUCK_TOTAL, [20, 60, 120, 200]],
])('from %i to %i luck reaches %j', (from, to, reached) => {
  // From 190 to 220 the second lap counts too: 200 is reached, then 200 + 20. The start is left
  // out and the end counts, so going from 20 to 21 doesn't bring the prize at 20 again.
  expect(reachedPrizes(from, to).map(({ at }) => at)).toEqual(reached)
})

test('nobody gets rich by fertilising: what a pack brings is worth less than it costs', () => {
  const worth = (odds: Odds) => odds.reduce((sum, [gift, share]) => sum + (worthOf(gift) * share) / ALL_SHARES, 0)
  // A gift with price 0 is worth the average of what can be inside, which is why the two functions
  // call each other.
  const worthOf = (gift: Odds[number][0]): number => gift.price || worth(contentsOf(gift.id))
  const crystalWorth = Math.max(...goods.map(([gift, price]) => worthOf(gift) / price))
  const luck = luckPrizes.reduce((sum, { gift, num }) => sum + worthOf(gift) * num, 0) / LUCK_TOTAL
  const weekly = (worthOf(weeklyPrize.gift) * weeklyPrize.num) / weeklyPrize.at
  // Four days go through all the main prizes. A tenth of a crystal is added because ten draws at
  // once bring one.
  for (const day of [0, 1, 2, 3])
    expect(worth(poolWith(mainPrizeOf(day))) + luck + weekly + crystalWorth / 10).toBeLessThan(PACK_PRICE)
  // With a smaller sum, a high random number would match no share in `drawGifts`.
  for (const odds of [
    poolWith(mainPrizeOf()),
    ...goods.map(([{ id }]) => contentsOf(id)).filter((inside) => inside.length > 0),
  ])
    expect(odds.reduce((sum, [, share]) => sum + share, 0)).toBe(ALL_SHARES)
})

test('somebody has always won something, the latest first', async () => {
  const { have, me } = await start()
  have({ packs: 1000 })
  const told = async () => (await fetchLuckyTreeInfo({ giftId: 0, timestamp: 0 })).data!.notice
  expect((await told()).length).toBe(10)
  for (let round = 0; round < 3; round++) await draw(100)
  expect((await told())[0]).toMatchObject({ userId: me.id, nickname: me.nickname })
})

test('after midnight the prize that the tree still shows can fall, and no older one', async () => {
  const { have, tree } = await start()
  have({ packs: 10 })
  const drawFor = async (daysAgo: number) =>
    (await drawFertilizer(1, false, mainPrizeOf(dayOf() - daysAgo).id, ROOM)).isSuccess
  // A number so small picks the first of the pool, which is the day's prize.
  const luck = vi.spyOn(Math, 'random').mockReturnValue(0)
  const { data } = await drawFertilizer(1, false, mainPrizeOf(dayOf() - 1).id, ROOM)
  luck.mockRestore()
  expect(data!.prize.map(({ prizeId }) => prizeId)).toEqual([mainPrizeOf(dayOf() - 1).id])
  // Yesterday's and today's prize cost a pack each, the refused one nothing: 10 - 2 = 8.
  expect([await drawFor(0), await drawFor(2), tree().packs]).toEqual([true, false, 8])
})
