import { BOXES, FREE_GIFT, GiftInfoModel, LUCKY_TREE } from '../../src/models/gift'
import { trForAll } from '../texts'
import { effectIdOf } from './effects'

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

/** All gifts that are sold. Who gets one gains as many diamonds as it cost. */
export const giftCatalogue = GIFTS.map(([name, picture, price], at) =>
  GiftInfoModel.of({
    t: 1,
    id: at + 1,
    name,
    price,
    icon: `cloud:/pictures/gift/${picture}.webp`,
    animId: effectIdOf(picture),
    sort: at,
    charmValue: price,
    targetDiamondIncrease: price,
  }),
)

/** Costs no diamonds but time spent in a room, and can only be given there. */
export const freeGift = GiftInfoModel.of({
  t: FREE_GIFT,
  id: 1001,
  name: '小星星',
  icon: 'cloud:/pictures/gift/star.webp',
  animId: effectIdOf('star'),
  charmValue: 1,
  extra: { first_countdown_time: 60, countdown_time: 300 },
})

/** A box from the lucky tree: it is opened to see which gift is inside. */
const box = (id: number, t: number, name: string, picture: string) =>
  GiftInfoModel.of({ t, id, name, icon: `cloud:/pictures/gift/${picture}.webp` })
export const goldApple = box(2001, BOXES[0], '金苹果', 'goldApple')
export const luckyChest = box(2002, BOXES[1], '幸运宝箱', 'chest')

/** The money of the lucky tree's own shop. */
export const crystal = GiftInfoModel.of({ id: 2003, name: '水晶', icon: 'cloud:/assets/icons/crystal.svg' })

/** Stands among the gifts of rooms, and opens the lucky tree. */
export const treeTile = GiftInfoModel.of({
  t: LUCKY_TREE,
  id: 2004,
  name: '幸运树',
  icon: 'cloud:/assets/images/room/luck_tree/entrance.svg',
})

const unsold = [freeGift, goldApple, luckyChest, crystal]

export const giftById = (id: number): GiftInfoModel | undefined =>
  unsold.find((gift) => gift.id === id) ?? giftCatalogue[id - 1]

/** The gift, with its name in the language of whoever reads it. */
export const trGift = (gift: GiftInfoModel) => gift.with({ name: trForAll(gift.name) })
