import {
  GiftInfoModel,
  GiftNamerModel,
  GiftPanelModel,
  GiftPanelTabModel,
  GiftStatisticsModel,
  GiftWallModel,
} from '../src/models/gift'
import { answer, type Subject, signedIn } from './http'
import { userInfoFor } from './relations'
import { livedInId, residentIds } from './seededPeople'
import { seededRandom } from './seededRandom'
import { daysAgo } from './time'
import type { World } from './World'

interface GivenGift {
  from: number
  to: number
  giftId: number
  count: number
  at: number
}

declare module './World' {
  interface World {
    givenGifts: GivenGift[]
    /** What lies in people's backpacks: how many of each gift, by person. */
    backpacks: Record<number, Record<number, number>>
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

type Count = (given: GivenGift) => number
const worth: Count = (given) => giftById(given.giftId).price * given.count
const pieces: Count = (given) => given.count

/** Sums by giver or by gift, the greatest first. */
function rank(gifts: GivenGift[], by: 'from' | 'giftId', count: Count): [id: number, sum: number][] {
  const sums = new Map<number, number>()
  for (const given of gifts) sums.set(given[by], (sums.get(given[by]) ?? 0) + count(given))
  return [...sums].sort((one, other) => other[1] - one[1])
}

const giftsTo = (world: World, id: number) => world.givenGifts.filter((given) => given.to === id)

/** Who gave this person something, the most generous first. */
export const guardiansOf = (world: World, id: number) => rank(giftsTo(world, id), 'from', worth).map(([from]) => from)

const statistics = (gifts: GivenGift[]) =>
  rank(gifts, 'giftId', pieces).map(([id, count]) => {
    const times = gifts.filter((given) => given.giftId === id).map((given) => given.at)
    return GiftStatisticsModel.of({ id, count, lastReceivedTime: Math.max(...times) })
  })

/** A gift bears the name of who gave the most of it. */
function namerOf(world: World, received: GivenGift[], giftId: number): GiftNamerModel | null {
  const same = received.filter((given) => given.giftId === giftId)
  const namer = world.people[rank(same, 'from', pieces)[0]?.[0] ?? 0]
  return namer ? GiftNamerModel.of({ userId: namer.id, avatar: namer.avatar, nickname: namer.nickname }) : null
}

function seededGifts(): GivenGift[] {
  const random = seededRandom('gifts')
  const any = (limit: number) => Math.floor(random() * limit)
  return residentIds.flatMap((to, at) => {
    const others = residentIds.filter((id) => id !== to)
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
  seed(world) {
    world.givenGifts = seededGifts()
    world.backpacks = { [livedInId]: { 1: 12, 2: 6, 6: 1 } }
  },

  serve(api, world) {
    const login = signedIn(world)

    api.get('/v1/gift/panel', login, (c) => {
      const isDear = (gift: GiftInfoModel) => gift.price >= DEAR
      const tabs = [
        GiftPanelTabModel.of({ tabId: 1, tabName: '热门', gifts: catalogue.filter((gift) => !isDear(gift)) }),
        GiftPanelTabModel.of({ tabId: 2, tabName: '豪华', gifts: catalogue.filter(isDear) }),
      ]
      return answer(GiftPanelModel.of({ diamondBalance: c.get('me').diamonds, tabs }))
    })

    api.get('/v1/gift/packet', login, (c) => {
      const backpack = Object.entries(world.backpacks[c.get('me').id] ?? {})
      return answer({ gift_packet: backpack.map(([id, count]) => giftById(Number(id)).with({ count })) })
    })

    api.get('/v1/gift/wall', login, (c) => {
      const id = Number(c.req.query('user_id'))
      const received = giftsTo(world, id)
      const wall = GiftWallModel.of({
        allGifts: catalogue.map((gift) => gift.with({ namer: namerOf(world, received, gift.id) })),
        receiveGifts: statistics(received),
        sendGifts: statistics(world.givenGifts.filter((given) => given.from === id)),
      })
      return answer(wall)
    })

    api.get('/v1/guardian/info', login, (c) => {
      const guardians = guardiansOf(world, Number(c.req.query('target_uid')))
      return answer({ guardian_list: guardians.map((id) => userInfoFor(world, c.get('me'), world.people[id]!)) })
    })
  },
}
