import { SystemTip, TipSegment } from '../../src/models/chatKinds'
import { ImMessage } from '../../src/models/im'
import { IntimacyModel } from '../../src/models/user'
import { sayFor } from '../messages/say'
import { userInfoOf } from '../people/people'
import { personBy } from '../people/peopleCommands'
import { type Deeds, later } from '../residents/later'
import { numberIn } from '../server/commands'
import type { CloudModule } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { unionIdOf } from './bonds'
import { intimacyLevelOf } from './intimacyLevels'

// How close people are.

declare module '../residents/later' {
  interface Deeds {
    tellLevel: { one: number; other: number; from: number; to: number }
  }
}

declare module '../World' {
  interface World {
    /** The intimacy of two people: how close they are, in points. */
    closeness: Table<number, [lower: number, higher: number]>
    /** Since when two people know each other, whatever they delete. It begins anew when they part. */
    metAt: Table<number, [lower: number, higher: number]>
  }
}

const pairOf = (one: number, other: number): [number, number] => [Math.min(one, other), Math.max(one, other)]

export const intimacyBetween = (world: World, one: number, other: number) =>
  world.closeness.get(pairOf(one, other)) ?? 0

/** Sets how close two people are. No new level is told. */
export function setIntimacy(world: World, one: number, other: number, intimacy: number) {
  const pair = pairOf(one, other)
  world.closeness.put(pair, intimacy)
  if (intimacy === 0) world.metAt.put(pair, Date.now())
  else noteMeeting(world, pair)
}

function noteMeeting(world: World, pair: [number, number]) {
  if (world.metAt.has(pair)) return
  const [first] = world.histories.values({ under: pair, limit: 1 })
  world.metAt.put(pair, first ? ImMessage.fromJson(world.messages.get(first)).time : Date.now())
}

/** Brings two people closer, by words, gifts or relations. A new level is told in their chat. Gives the new total. */
export function addIntimacy(world: World, one: number, other: number, amount: number): number {
  const before = intimacyBetween(world, one, other)
  const now = before + amount
  setIntimacy(world, one, other, now)
  const [from, to] = [intimacyLevelOf(before), intimacyLevelOf(now)]
  // Later, so that it stands below the words or the gift that led to it.
  if (to > from) later(world, 0, 'tellLevel', { one, other, from, to })
  return now
}

/** Reaching this level shows a card in the chat. */
const CARD_LEVEL = 4

function tellLevel(world: World, { one, other, from, to: level }: Deeds['tellLevel']) {
  const tipFor = (peer: number) => [
    TipSegment.of({ text: '你们的亲密等级升到了' }),
    TipSegment.of({ text: `Lv.${level}`, url: `pelmo://relationship_chat_sheet?target_uid=${peer}` }),
  ]
  const [sender, receiver] = [tipFor(other), tipFor(one)]
  sayFor(world, one, other, 'system_tip', SystemTip.of({ type: 2, sender, receiver, extra: { intimacy_level: level } }))
  if (from >= CARD_LEVEL || level < CARD_LEVEL) return
  sayFor(world, one, other, 'intimacy_level_upgrade', intimacyOf(world, one, other))
}

/** The intimacy of two people, its level, and since when it lasts: their first words, or their relation. */
export function intimacyOf(world: World, one: number, other: number): IntimacyModel {
  const intimacyVal = intimacyBetween(world, one, other)
  const level = intimacyLevelOf(intimacyVal)
  const bond = world.bonds.get(unionIdOf(one, other))
  const begun = [
    ...(level > 0 ? [world.metAt.get(pairOf(one, other))!] : []),
    ...(bond?.state === 'bound' ? [bond.since] : []),
  ]
  return IntimacyModel.whole({
    user1: userInfoOf(world.people.get(one)!),
    user2: userInfoOf(world.people.get(other)!),
    intimacyLevel: level,
    intimacyVal,
    startTime: begun.length > 0 ? Math.min(...begun) : 0,
    endTime: Date.now(),
    relationTypeId: undefined,
    relationUnionId: undefined,
    shareTip: undefined,
  })
}

export const closeness: CloudModule = {
  tables: ['closeness', 'metAt'],
  complete(world) {
    for (const pair of world.closeness.keys()) noteMeeting(world, pair)
  },
  deeds: { tellLevel },

  commands: {
    closer: {
      usage: 'closer ONE OTHER POINTS   brings two people closer; 20 points are the first level',
      run({ world }, [one, other, points]) {
        const now = addIntimacy(world, personBy(world, one).id, personBy(world, other).id, numberIn(points))
        return `they have ${now} points now`
      },
    },
  },
}
