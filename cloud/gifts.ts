/*
 * Serves the gift side of the app: the panel with its prices, backpacks, the wall and the list of
 * guardians. A fixed catalogue gives each gift its id, and a GivenGift refers to it by that id.
 * The seed files each given gift under its receiver and under its giver; the routes then read one
 * person's share of a table and sum it up with rank, by worth in diamonds or by number of pieces.
 * No sums are stored: they are worked out at each request.
 */
import {
  GiftInfoModel,
  GiftNamerModel,
  GiftPanelModel,
  GiftPanelTabModel,
  GiftStatisticsModel,
  GiftWallModel,
} from '../src/models/gift'
import { int } from '../src/models/Model'
import { answer, type Subject } from './http'
import { userInfoFor } from './relations'
import { livedInId, residentIds } from './seededPeople'
import { seededRandom } from './seededRandom'
import type { Table } from './store/Table'
import { daysAgo } from './time'
import { newId, type World } from './World'

interface GivenGift {
  from: number
  to: number
  giftId: number
  count: number
  at: number
}

declare module './World' {
  interface World {
    /** Every gift that was given, by who got it and by who gave it, the newest last. */
    receivedGifts: Table<GivenGift, [to: number, id: number]>
    sentGifts: Table<GivenGift, [from: number, id: number]>
    /** How many of each gift lie in people's backpacks. */
    backpacks: Table<number, [person: number, giftId: number]>
  }
}

// Name, picture, price in diamonds.
const CATALOGUE: [string, string, number][] = [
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
const DEAR = 500

/**
 * The id is the place in the list plus one, so the rose at place 1 has id 2. Given gifts and
 * backpacks keep only this id, so inserting an entry in the middle would turn stored gifts into
 * others.
 */
const catalogue = CATALOGUE.map(([name, picture, price], at) =>
  GiftInfoModel.of({
    t: 1,
    id: at + 1,
    name,
    price,
    icon: `cloud:/pictures/gift/${picture}.svg`,
    sort: at,
    charmValue: price,
  }),
)
const giftById = (id: number) => catalogue[id - 1]!

type Count = (given: Readonly<GivenGift>) => number
/**
 * Three roses at 5 diamonds are worth 15, whereas pieces counts them as 3.
 */
const worth: Count = (given) => giftById(given.giftId).price * given.count
const pieces: Count = (given) => given.count

type Gifts = readonly Readonly<GivenGift>[]

/** Sums by giver or by gift, the greatest first. */
function rank(gifts: Gifts, by: 'from' | 'giftId', count: Count): [id: number, sum: number][] {
  const sums = new Map<number, number>()
  for (const given of gifts) sums.set(given[by], (sums.get(given[by]) ?? 0) + count(given))
  // With 2 and 3 pieces from person 7 and 4 from person 9, this gives [[7, 5], [9, 4]]. The sort
  // is stable, so on a tie whoever comes first in the gifts stays ahead.
  return [...sums].sort((one, other) => other[1] - one[1])
}

const giftsTo = (world: World, id: number) => world.receivedGifts.values({ under: [id] })

/** Who gave this person something, the most generous first. */
export const guardiansOf = (world: World, id: number) => rank(giftsTo(world, id), 'from', worth).map(([from]) => from)

const statistics = (gifts: Gifts) =>
  rank(gifts, 'giftId', pieces).map(([id, count]) => {
    // Seeded gifts carry random days, so the last in the list need not be the latest. The id comes
    // from these same gifts, so there is at least one time.
    const times = gifts.filter((given) => given.giftId === id).map((given) => given.at)
    return GiftStatisticsModel.of({ id, count, lastReceivedTime: Math.max(...times) })
  })

/** A gift bears the name of who gave the most of it. */
function namerOf(world: World, received: Gifts, giftId: number): GiftNamerModel | null {
  const same = received.filter((given) => given.giftId === giftId)
  // If nobody gave this gift, rank returns an empty list and 0 is looked up instead. Without a
  // person found, the gift has no namer.
  const namer = world.people.get(rank(same, 'from', pieces)[0]?.[0] ?? 0)
  return namer ? GiftNamerModel.of({ userId: namer.id, avatar: namer.avatar, nickname: namer.nickname }) : null
}

function seededGifts(): GivenGift[] {
  const random = seededRandom('gifts')
  const any = (limit: number) => Math.floor(random() * limit)
  return residentIds.flatMap((to, at) => {
    const others = residentIds.filter((id) => id !== to)
    // Squaring the random number favours the cheap gifts at the front: 0.5 becomes 0.25, times 12
    // is 3, so the id is 4, the bear; unsquared it would be 7, the guitar.
    return Array.from({ length: to === livedInId ? 24 : at % 6 }, () => ({
      from: others[any(others.length)]!,
      to,
      giftId: 1 + Math.floor(random() ** 2 * CATALOGUE.length),
      count: 1 + any(5),
      at: daysAgo(any(60)),
    }))
  })
}

/** Gifts, who gave them, and who has some left. */
export const gifts: Subject = {
  tables: ['receivedGifts', 'sentGifts', 'backpacks'],

  seed(world) {
    for (const given of seededGifts()) {
      // Both tables get the gift under the same id and have to be written together: the wall reads
      // what came in from one and what went out from the other.
      const id = newId(world)
      world.receivedGifts.put([given.to, id], given)
      world.sentGifts.put([given.from, id], given)
    }
    for (const [giftId, count] of [
      [1, 12],
      [2, 6],
      [6, 1],
    ] as const)
      world.backpacks.put([livedInId, giftId], count)
  },

  serve(api, world) {
    api.get('/v1/gift/panel', {}, (me) => {
      const isDear = (gift: GiftInfoModel) => gift.price >= DEAR
      const tabs = [
        GiftPanelTabModel.of({ tabId: 1, tabName: '热门', gifts: catalogue.filter((gift) => !isDear(gift)) }),
        GiftPanelTabModel.of({ tabId: 2, tabName: '豪华', gifts: catalogue.filter(isDear) }),
      ]
      return answer(GiftPanelModel.of({ diamondBalance: me.diamonds, tabs }))
    })

    api.get('/v1/gift/packet', {}, (me) => {
      const backpack = world.backpacks.entries({ under: [me.id] })
      return answer({ gift_packet: backpack.map(([[, id], count]) => giftById(id).with({ count })) })
    })

    api.get('/v1/gift/wall', { user_id: int }, (_, { userId: id }) => {
      const received = giftsTo(world, id)
      const wall = GiftWallModel.of({
        allGifts: catalogue.map((gift) => gift.with({ namer: namerOf(world, received, gift.id) })),
        receiveGifts: statistics(received),
        sendGifts: statistics(world.sentGifts.values({ under: [id] })),
      })
      return answer(wall)
    })

    api.get('/v1/guardian/info', { target_uid: int }, (me, { targetUid }) => {
      const guardians = guardiansOf(world, targetUid)
      return answer({ guardian_list: guardians.map((id) => userInfoFor(world, me, world.people.get(id)!)) })
    })
  },
}
