import { FREE_GIFT, GiftInfoModel } from '../../src/models/gift'
import { forAll } from '../texts'
import { filmOf } from './effects'

// Name, picture, price in diamonds.
const GIFTS: [string, string, number][] = [
  ['棒棒糖', 'lollipop', 1],
  ['玫瑰', 'rose', 5],
  ['热咖啡', 'coffee', 10],
  ['小熊', 'bear', 20],
  ['蛋糕', 'cake', 52],
  ['热气球', 'balloon', 99],
  ['吉他', 'guitar', 188],
  ['钻戒', 'ring', 520],
  ['皇冠', 'crown', 666],
  ['兜风', 'car', 1314],
  ['火箭', 'rocket', 3344],
  ['城堡', 'castle', 5200],
]

/** Who gets a gift gains what it cost. */
export const catalogue = GIFTS.map(([name, picture, price], at) =>
  GiftInfoModel.of({
    t: 1,
    id: at + 1,
    name,
    price,
    icon: `cloud:/pictures/gift/${picture}.svg`,
    animId: filmOf(picture),
    sort: at,
    charmValue: price,
    targetDiamondIncrease: price,
  }),
)

/** It costs time spent in a room, and can be given there alone. */
export const freeGift = GiftInfoModel.of({
  t: FREE_GIFT,
  id: 1001,
  name: '小星星',
  icon: 'cloud:/pictures/gift/star.svg',
  animId: filmOf('star'),
  charmValue: 1,
  extra: { first_countdown_time: 60, countdown_time: 300 },
})

export const giftById = (id: number): GiftInfoModel | undefined => (id === freeGift.id ? freeGift : catalogue[id - 1])

/** In the language of whoever reads it. */
export const spoken = (gift: GiftInfoModel) => gift.with({ name: forAll(gift.name) })
