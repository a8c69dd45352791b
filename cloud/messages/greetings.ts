import { ChatRefusal } from '../../src/models/chatAuth'
import { ImMessage } from '../../src/models/im'
import { isVip, type Person } from '../people/people'
import type { Table } from '../store/Table'
import type { CloudText } from '../texts'
import { DAY_MS, dayOf } from '../time'
import type { World } from '../World'
import { hasList, messageFor } from './messageLogs'
import { Refused } from './Refused'

// Limits for writing to people who have not answered yet.

declare module '../World' {
  interface World {
    /** Who has written to whom. */
    writings: Table<true, [from: number, to: number]>
    /** Messages to people who had not answered by then. */
    greetings: Table<true, [from: number, at: number, to: number]>
  }
}

// Low limits, so that they are easy to reach when trying the app. Members may do twice as much.
const PEOPLE_A_DAY = 8
const TO_ONE_IN_24_HOURS = 3

/** Refuses one greeting more. By `reason` the app explains the limit, or offers a membership. */
export class GreetingRefused extends Refused {
  constructor(
    words: CloudText,
    readonly reason: number,
  ) {
    super(words)
  }
}

/** Whether both have written to each other: then no limit holds. Nor does it for customer service, and oneself. */
export const haveTalked = ({ writings }: World, one: number, other: number) =>
  one === other || !hasList(other) || (writings.has([one, other]) && writings.has([other, one]))

const isVoiceLike = ({ data }: ImMessage) => data.startsWith('{"cmd":"sound_card_like"')

/** Whoever likes a voice says so in words and with a notice right behind them: the two are one greeting. */
export function isGreeting(world: World, message: ImMessage): boolean {
  const { sender, receiver } = message
  const last = messageFor(world, sender, world.conversations.get([sender, receiver])?.last ?? '')
  return !isVoiceLike(message) || last?.sender !== sender || isVoiceLike(last)
}

/** Protects people from strangers: who has no answer yet may write a few times, to a few people a day. */
export function checkMayGreet(world: World, me: Readonly<Person>, peer: number) {
  const sent = world.greetings.keys({ under: [me.id], from: [me.id, Date.now() - DAY_MS, 0] })
  const factor = isVip(me) ? 2 : 1
  if (sent.filter(([, , to]) => to === peer).length >= TO_ONE_IN_24_HOURS * factor) {
    throw new GreetingRefused('请等待对方回应', isVip(me) ? ChatRefusal.memberMessageLimit : ChatRefusal.messageLimit)
  }
  const greetedToday = new Set(sent.filter(([, at]) => dayOf(at) === dayOf()).map(([, , to]) => to))
  if (!greetedToday.has(peer) && greetedToday.size >= PEOPLE_A_DAY * factor) {
    throw new GreetingRefused('打招呼人数已达上限', isVip(me) ? ChatRefusal.memberPeopleLimit : ChatRefusal.peopleLimit)
  }
}

/** Call when somebody has written. Until both have, each message counts as a greeting. */
export function noteWriting(world: World, from: number, to: number, at = Date.now()) {
  if (haveTalked(world, from, to)) return
  // Two within the same millisecond count as two.
  while (world.greetings.has([from, at, to])) at++
  world.greetings.put([from, at, to], true)
  world.writings.put([from, to], true)
}

/** For worlds of older versions, which did not store who had written to whom. */
export function noteOldWritings(world: World) {
  if (world.writings.count() > 0) return
  for (const json of world.messages.values()) {
    const { sender, receiver } = ImMessage.fromJson(json)
    if (hasList(sender) && hasList(receiver)) world.writings.put([sender, receiver], true)
  }
}
