import type { GiftInfoModel } from '../../src/models/gift'
import { catalogue, goldApple, luckyChest } from '../gifts/catalogue'
import { dayOf } from '../time'

/** What a pack costs, with its drop of water. */
export const PACK_PRICE = 20

/** What may fall, and how often among ten thousand. */
export type Odds = readonly (readonly [gift: GiftInfoModel, share: number])[]
export const ALL = 10_000

const gift = (name: string) => catalogue.find((one) => one.name === name)!

/** The best thing on the tree is another one each day. */
const STARS = [gift('皇冠'), gift('兜风'), gift('火箭'), gift('城堡')]

export const starOf = (day = dayOf()) => STARS[day % STARS.length]!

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

/** What a box may hold; nothing for what is none. */
export const insideOf = (id: number): Odds => insides.get(id) ?? []

export interface Waiting {
  gift: GiftInfoModel
  num: number
  /** Reached by so many draws. */
  at: number
}

/** Where luck begins anew. */
export const LUCK_TOTAL = 200
export const luckPrizes: readonly Waiting[] = [
  { gift: gift('玫瑰'), num: 2, at: 20 },
  { gift: gift('热咖啡'), num: 2, at: 60 },
  { gift: goldApple, num: 1, at: 120 },
  { gift: goldApple, num: 2, at: LUCK_TOTAL },
]
export const weeklyPrize: Waiting = { gift: gift('热气球'), num: 1, at: 100 }

/** What crystals buy. */
export const goods: readonly (readonly [gift: GiftInfoModel, crystals: number])[] = [
  [goldApple, 3],
  [luckyChest, 10],
  [gift('小熊'), 3],
  [gift('蛋糕'), 6],
  [gift('热气球'), 11],
  [gift('吉他'), 20],
]

/** Things, and how many there are of each. */
export type Won = (readonly [gift: GiftInfoModel, num: number])[]

/** Lets so many things fall. The dearest come first. */
export function letFall(odds: Odds, times: number, random = Math.random): Won {
  const counts = odds.map(() => 0)
  for (let draw = 0; draw < times; draw++) {
    let at = random() * ALL
    counts[odds.findIndex(([, share]) => (at -= share) < 0)]!++
  }
  return odds.map(([gift], index) => [gift, counts[index]!] as const).filter(([, num]) => num > 0)
}
