import type { GiftInfoModel } from '../../src/models/gift'
import { giftCatalogue, goldApple, luckyChest } from '../gifts/giftCatalogue'
import { type CloudText, trForAll } from '../texts'
import { dayOf } from '../time'

// What the lucky tree gives and what it costs, with the odds of each gift.

/** What one draw costs, in diamonds. */
export const PACK_PRICE = 20

/** The gifts that can be drawn, each with its share of `ALL_SHARES`. */
export type Odds = readonly (readonly [gift: GiftInfoModel, share: number])[]
export const ALL_SHARES = 10_000

const gift = (name: CloudText) => giftCatalogue.find((one) => one.name === trForAll(name))!

/** The best gift on the tree: each day another one. */
const MAIN_PRIZES = [gift('皇冠'), gift('兜风'), gift('火箭'), gift('城堡')]

export const mainPrizeOf = (day = dayOf()) => MAIN_PRIZES[day % MAIN_PRIZES.length]!

export const poolWith = (star: GiftInfoModel): Odds => [
  [star, 8],
  [gift('吉他'), 48],
  [gift('热气球'), 180],
  [gift('蛋糕'), 560],
  [gift('小熊'), 1100],
  [gift('热咖啡'), 1900],
  [gift('玫瑰'), 3000],
  [gift('棒棒糖'), 3204],
]

const insides = new Map<number, Odds>([
  [
    goldApple.id,
    [
      [gift('吉他'), 20],
      [gift('热气球'), 380],
      [gift('蛋糕'), 1600],
      [gift('小熊'), 3000],
      [gift('热咖啡'), 5000],
    ],
  ],
  [
    luckyChest.id,
    [
      [gift('钻戒'), 200],
      [gift('吉他'), 1300],
      [gift('热气球'), 3500],
      [gift('蛋糕'), 5000],
    ],
  ],
])

/** What can be in a box; empty for a gift that is no box. */
export const contentsOf = (id: number): Odds => insides.get(id) ?? []

/** A gift that everybody gets who has drawn often enough. */
export interface MilestonePrize {
  gift: GiftInfoModel
  num: number
  /** After so many draws, or with so much luck. */
  at: number
}

/** At this value luck begins anew. */
export const LUCK_TOTAL = 200
export const luckPrizes: readonly MilestonePrize[] = [
  { gift: gift('玫瑰'), num: 2, at: 20 },
  { gift: gift('热咖啡'), num: 2, at: 60 },
  { gift: goldApple, num: 1, at: 120 },
  { gift: goldApple, num: 2, at: LUCK_TOTAL },
]
export const weeklyPrize: MilestonePrize = { gift: gift('热气球'), num: 1, at: 100 }

/** What can be bought with crystals. */
export const goods: readonly (readonly [gift: GiftInfoModel, crystals: number])[] = [
  [goldApple, 3],
  [luckyChest, 10],
  [gift('小熊'), 3],
  [gift('蛋糕'), 6],
  [gift('热气球'), 11],
  [gift('吉他'), 20],
]

/** Gifts that were won, and how many of each. */
export type Won = (readonly [gift: GiftInfoModel, num: number])[]

/** Draws so many gifts by these odds. The most expensive come first. */
export function drawGifts(odds: Odds, times: number, random = Math.random): Won {
  const counts = odds.map(() => 0)
  for (let draw = 0; draw < times; draw++) {
    let at = random() * ALL_SHARES
    counts[odds.findIndex(([, share]) => (at -= share) < 0)]!++
  }
  return odds.map(([gift], index) => [gift, counts[index]!] as const).filter(([, num]) => num > 0)
}
