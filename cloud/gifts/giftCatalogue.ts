import { BOXES, FREE_GIFT, GiftInfoModel, LUCKY_TREE } from '../../src/models/gift'
import { listById } from '../listById'
import { type GiftPicture, giftIcon } from '../pictures/gifts'
import { type CloudText, trForAll } from '../texts'
import { effectIdOf } from './effects'

/** The gifts that are sold, by id: their name, picture, and price in diamonds. */
const GIFTS: Record<number, [name: CloudText, picture: GiftPicture, price: number]> = {
  1: ['棒棒糖', 'lollipop', 1],
  2: ['玫瑰', 'rose', 5],
  3: ['热咖啡', 'coffee', 10],
  4: ['小熊', 'bear', 20],
  5: ['蛋糕', 'cake', 52],
  6: ['热气球', 'balloon', 99],
  7: ['吉他', 'guitar', 188],
  8: ['钻戒', 'ring', 520],
  9: ['皇冠', 'crown', 666],
  10: ['兜风', 'car', 1314],
  11: ['火箭', 'rocket', 3344],
  12: ['城堡', 'castle', 5200],
}

/** All gifts that are sold, the cheapest first. Who gets one gains as many diamonds as it cost. */
export const giftCatalogue = listById(GIFTS, (id, [name, picture, price]) =>
  GiftInfoModel.of({
    t: 1,
    id,
    name: trForAll(name),
    price,
    icon: giftIcon(picture),
    animId: effectIdOf(picture),
    sort: price,
    charmValue: price,
    targetDiamondIncrease: price,
  }),
).sort((one, other) => one.price - other.price)

/** Costs no diamonds but time spent in a room, and can only be given there. */
export const freeGift = GiftInfoModel.of({
  t: FREE_GIFT,
  id: 1001,
  name: trForAll('小星星'),
  icon: giftIcon('star'),
  animId: effectIdOf('star'),
  charmValue: 1,
  extra: { first_countdown_time: 60, countdown_time: 300 },
})

/** A box from the lucky tree: it is opened to see which gift is inside. */
const box = (id: number, t: number, name: CloudText, picture: GiftPicture) =>
  GiftInfoModel.of({ t, id, name: trForAll(name), icon: giftIcon(picture) })
export const goldApple = box(2001, BOXES[0], '金苹果', 'goldApple')
export const luckyChest = box(2002, BOXES[1], '幸运宝箱', 'chest')

/** The money of the lucky tree's own shop. */
export const crystal = GiftInfoModel.of({ id: 2003, name: trForAll('水晶'), icon: 'cloud:/assets/icons/crystal.svg' })

/** Stands among the gifts of rooms, and opens the lucky tree. */
export const treeTile = GiftInfoModel.of({
  t: LUCKY_TREE,
  id: 2004,
  name: trForAll('幸运树'),
  icon: 'cloud:/assets/images/room/luck_tree/entrance.svg',
})

const allGifts = new Map([freeGift, goldApple, luckyChest, crystal, ...giftCatalogue].map((gift) => [gift.id, gift]))

export const giftById = (id: number) => allGifts.get(id)
