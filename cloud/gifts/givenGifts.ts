import { GiftNamerModel, GiftStatisticsModel, GiftUserInfo } from '../../src/models/gift'
import type { Person } from '../people/people'
import type { Table } from '../store/Table'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { giftById } from './giftCatalogue'

// All gifts that were given, and what follows from them: guardians, walls of gifts, statistics.

export interface GivenGift {
  from: number
  to: number
  giftId: number
  count: number
  at: number
}

/** How much of one gift somebody has got from, or given to, another person. */
interface GiftSum {
  count: number
  /** The last time, and the number of that gift. */
  at: number
  last: number
}

type Side = 'from' | 'to'

declare module '../World' {
  interface World {
    /** Every gift that was given, by its time. */
    givenGifts: Table<GivenGift, [at: number, id: number]>
    /** The same by who gave it, the newest last. */
    sentGifts: Table<GivenGift, [from: number, id: number]>
    /** What somebody has got `from` others, and given `to` them. */
    giftSums: Table<GiftSum, [person: number, side: Side, other: number, giftId: number]>
    /** Where older versions kept all gifts. */
    receivedGifts: Table<GivenGift, [to: number, id: number]>
  }
}

/** Records a gift for both people. */
export function noteGift(world: World, given: GivenGift) {
  const id = newId(world)
  world.sentGifts.put([given.from, id], given)
  sumUp(world, id, given)
}

function sumUp({ givenGifts, giftSums }: World, id: number, given: GivenGift) {
  const { from, to, giftId, at } = given
  givenGifts.put([at, id], given)
  for (const key of [
    [to, 'from', from, giftId],
    [from, 'to', to, giftId],
  ] as const) {
    giftSums.put([...key], { count: (giftSums.get([...key])?.count ?? 0) + given.count, at, last: id })
  }
}

/** For worlds of older versions, which went through all gifts for each sum. */
export function sumUpOldGifts(world: World) {
  for (const [[, id], given] of world.receivedGifts.entries()) sumUp(world, id, given)
  world.receivedGifts.removeAll()
}

export function countSentToday({ sentGifts }: World, id: number): number {
  let count = 0
  for (const [, { at }] of sentGifts.walk({ under: [id], isReversed: true })) {
    if (dayOf(at) !== dayOf()) break
    count++
  }
  return count
}

interface SumOfOne extends GiftSum {
  other: number
  giftId: number
}

/** What somebody has got `from` others, or given `to` them, by person and gift. */
export const giftsOf = (world: World, id: number, side: Side): SumOfOne[] =>
  world.giftSums.entries({ under: [id, side] }).map(([[, , other, giftId], sum]) => ({ ...sum, other, giftId }))

/** Who gave this person something, the most generous first. */
export function guardRankOf(world: World, id: number): [from: number, worth: number][] {
  const sums = new Map<number, number>()
  for (const { other, giftId, count } of giftsOf(world, id, 'from')) {
    sums.set(other, (sums.get(other) ?? 0) + giftById(giftId)!.price * count)
  }
  return [...sums].sort((one, other) => other[1] - one[1])
}

export const guardiansOf = (world: World, id: number) => guardRankOf(world, id).map(([from]) => from)

/** How often each gift is among them, the most frequent first. */
export function statisticsOf(gifts: readonly SumOfOne[]): GiftStatisticsModel[] {
  const sums = new Map<number, { count: number; lastReceivedTime: number }>()
  for (const { giftId, count, at } of gifts) {
    const before = sums.get(giftId) ?? { count: 0, lastReceivedTime: 0 }
    sums.set(giftId, { count: before.count + count, lastReceivedTime: Math.max(before.lastReceivedTime, at) })
  }
  return [...sums]
    .map(([id, sum]) => GiftStatisticsModel.whole({ id, ...sum }))
    .sort((one, other) => other.count - one.count)
}

/** Who gave how many of one gift. `namer` is named on the wall: who gave the most, and was the first to reach that. */
export function giversOf(received: readonly SumOfOne[], giftId: number) {
  const givers = received.filter((sum) => sum.giftId === giftId)
  const [first] = givers.toSorted((one, other) => other.count - one.count || one.last - other.last)
  return { namer: first?.other ?? 0, countOf: (id: number) => givers.find(({ other }) => other === id)?.count ?? 0 }
}

export const giftUserOf = ({ id, nickname, avatar }: Readonly<Person>) =>
  GiftUserInfo.of({ userId: id, nickname, avatar })

export function namerRecord(world: World, id: number): GiftNamerModel | null {
  const person = world.people.get(id)
  return person ? GiftNamerModel.whole({ userId: id, avatar: person.avatar, nickname: person.nickname }) : null
}
