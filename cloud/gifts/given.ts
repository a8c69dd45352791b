import { GiftNamerModel, GiftStatisticsModel, GiftUserInfo } from '../../src/models/gift'
import type { Person } from '../people/people'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'
import { giftById } from './catalogue'

// All gifts that were given, and what follows from them: guardians, walls of gifts, statistics.

export interface GivenGift {
  from: number
  to: number
  giftId: number
  count: number
  at: number
}
type Gifts = readonly Readonly<GivenGift>[]

declare module '../World' {
  interface World {
    /** Every gift that was given, by who got it and by who gave it, the newest last. */
    receivedGifts: Table<GivenGift, [to: number, id: number]>
    sentGifts: Table<GivenGift, [from: number, id: number]>
  }
}

/** Records a gift for both people. */
export function noteGift(world: World, given: GivenGift) {
  const id = newId(world)
  world.receivedGifts.put([given.to, id], given)
  world.sentGifts.put([given.from, id], given)
}

export const giftsTo = (world: World, id: number) => world.receivedGifts.values({ under: [id] })
export const giftsFrom = (world: World, id: number) => world.sentGifts.values({ under: [id] })

/** Who gave this person something, the most generous first. */
export function guardRankOf(world: World, id: number): [from: number, worth: number][] {
  const sums = new Map<number, number>()
  for (const { from, giftId, count } of giftsTo(world, id)) {
    sums.set(from, (sums.get(from) ?? 0) + giftById(giftId)!.price * count)
  }
  return [...sums].sort((one, other) => other[1] - one[1])
}

export const guardiansOf = (world: World, id: number) => guardRankOf(world, id).map(([from]) => from)

/** How often each gift is among them, the most frequent first. */
export function statisticsOf(gifts: Gifts): GiftStatisticsModel[] {
  const sums = new Map<number, { count: number; lastReceivedTime: number }>()
  for (const { giftId, count, at } of gifts) {
    const before = sums.get(giftId) ?? { count: 0, lastReceivedTime: 0 }
    sums.set(giftId, { count: before.count + count, lastReceivedTime: Math.max(before.lastReceivedTime, at) })
  }
  return [...sums]
    .map(([id, sum]) => GiftStatisticsModel.of({ id, ...sum }))
    .sort((one, other) => other.count - one.count)
}

/** Who gave how many of one gift. `namer` is named on the wall: who gave the most, and was the first to reach that. */
export function giversOf(received: Gifts, giftId: number) {
  const counts = new Map<number, number>()
  let namer = 0
  for (const given of received) {
    if (given.giftId !== giftId) continue
    counts.set(given.from, (counts.get(given.from) ?? 0) + given.count)
    if (counts.get(given.from)! > (counts.get(namer) ?? 0)) namer = given.from
  }
  return { namer, countOf: (id: number) => counts.get(id) ?? 0 }
}

export const giftUserOf = ({ id, nickname, avatar }: Readonly<Person>) =>
  GiftUserInfo.of({ userId: id, nickname, avatar })

export function namerRecord(world: World, id: number): GiftNamerModel | null {
  const person = world.people.get(id)
  return person ? GiftNamerModel.of({ userId: id, avatar: person.avatar, nickname: person.nickname }) : null
}
