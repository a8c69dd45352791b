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

const worthOf = (given: GivenGift) => giftById(given.giftId).price * given.count

function sumBy<K>(
  gifts: GivenGift[],
  key: (given: GivenGift) => K,
  value: (given: GivenGift) => number,
): [K, number][] {
  const sums = new Map<K, number>()
  for (const given of gifts) sums.set(key(given), (sums.get(key(given)) ?? 0) + value(given))
  return [...sums].sort((one, other) => other[1] - one[1])
}

/** Who gave this person how much, the most generous first. */
export const guardiansOf = (world: World, id: number) =>
  sumBy(
    world.givenGifts.filter((given) => given.to === id),
    (given) => given.from,
    worthOf,
  )

const statistics = (gifts: GivenGift[]) =>
  sumBy(
    gifts,
    (given) => given.giftId,
    (given) => given.count,
  ).map(([id, count]) =>
    GiftStatisticsModel.of({
      id,
      count,
      lastReceivedTime: Math.max(...gifts.filter((given) => given.giftId === id).map((given) => given.at)),
    }),
  )

/** A gift bears the name of who gave the most of it. */
function namerOf(world: World, received: GivenGift[], giftId: number): GiftNamerModel | null {
  const givers = sumBy(
    received.filter((given) => given.giftId === giftId),
    (given) => given.from,
    (given) => given.count,
  )
  const namer = givers[0] && world.people[givers[0][0]]
  return namer ? GiftNamerModel.of({ userId: namer.id, avatar: namer.avatar, nickname: namer.nickname }) : null
}

const DAY_MS = 24 * 3600_000

function seededGifts(): GivenGift[] {
  const random = seededRandom('gifts')
  const any = (limit: number) => Math.floor(random() * limit)
  return residentIds.flatMap((to, at) =>
    Array.from({ length: to === livedInId ? 24 : at % 6 }, () => ({
      from: residentIds.filter((id) => id !== to)[any(residentIds.length - 1)]!,
      to,
      giftId: 1 + Math.floor(random() ** 2 * CATALOGUE.length),
      count: 1 + any(5),
      at: Date.now() - any(60) * DAY_MS,
    })),
  )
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
      const tab = (tabId: number, tabName: string, inside: GiftInfoModel[]) =>
        GiftPanelTabModel.of({ tabId, tabName, gifts: inside })
      const tabs = [
        tab(
          1,
          '热门',
          catalogue.filter((gift) => gift.price < DEAR),
        ),
        tab(
          2,
          '豪华',
          catalogue.filter((gift) => gift.price >= DEAR),
        ),
      ]
      return answer(GiftPanelModel.of({ diamondBalance: c.get('me').diamonds, tabs }))
    })

    api.get('/v1/gift/packet', login, (c) => {
      const backpack = Object.entries(world.backpacks[c.get('me').id] ?? {})
      return answer({ gift_packet: backpack.map(([id, count]) => giftById(Number(id)).with({ count })) })
    })

    api.get('/v1/gift/wall', login, (c) => {
      const id = Number(c.req.query('user_id'))
      const received = world.givenGifts.filter((given) => given.to === id)
      const wall = GiftWallModel.of({
        allGifts: catalogue.map((gift) => gift.with({ namer: namerOf(world, received, gift.id) })),
        receiveGifts: statistics(received),
        sendGifts: statistics(world.givenGifts.filter((given) => given.from === id)),
      })
      return answer(wall)
    })

    api.get('/v1/guardian/info', login, (c) => {
      const guardians = guardiansOf(world, Number(c.req.query('target_uid')))
      return answer({ guardian_list: guardians.map(([id]) => userInfoFor(world, c.get('me'), world.people[id]!)) })
    })
  },
}
