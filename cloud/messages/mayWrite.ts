/*
 * Decides whether one person may write to another, and what of a message is let through.
 * `checkMayWriteTo` looks only at the two people and is also used before a chat is opened;
 * `checkMayWrite` calls it first and then checks the content by its element type. Both throw
 * `Refused` on failure, and `checkMayWrite` returns a copy without the fields that do not belong
 * to the type.
 */
import { ElementType, type ImMessage, ServiceAccount } from '../../src/models/im'
import { intimacyBetween } from '../intimacy/addIntimacy'
import { intimacyLevelOf } from '../intimacy/intimacyLevels'
import type { Person } from '../people/people'
import { isHere } from '../server/addresses'
import { isBlank } from '../server/http'
import type { World } from '../World'
import { cleanCustomMessage } from './cleanCustomMessage'
import { checkMayGreet, haveTalked, isGreeting } from './greetings'
import { Refused } from './Refused'

/** Photos need the first level of intimacy. */
export const maySendPhoto = (world: World, me: number, peer: number) =>
  peer === ServiceAccount.customerService || intimacyLevelOf(intimacyBetween(world, me, peer)) > 0

/** Refuses whoever may not write to somebody. The app asks before it opens a chat, and each message is checked too. */
export function checkMayWriteTo(world: World, me: Readonly<Person>, peer: number, { greets = true } = {}) {
  // Comes before the exception for customer service, so the teen lock stops messages to it as
  // well.
  if (me.teenLock) throw new Refused('青少年模式下无法发送消息')
  if (peer === ServiceAccount.customerService) return
  const other = world.people.get(peer)
  // Service accounts other than customer service are refused with the same words as missing or
  // deleted ones.
  if (!other || other.destroyedAt !== null || Object.values<number>(ServiceAccount).includes(peer)) {
    throw new Refused('对方账号不存在')
  }
  if (world.blocks.has([me.id, peer])) throw new Refused('你已将对方拉黑，无法发送消息')
  if (world.blocks.has([peer, me.id])) throw new Refused('对方拒收了你的消息')
  if (greets && !haveTalked(world, me.id, peer)) checkMayGreet(world, me, peer)
}

const LONGEST_TEXT = 4000
const LONGEST_SOUND = 60

/** Checks a whole message, and gives it as the other person will get it. */
export function checkMayWrite(world: World, me: Readonly<Person>, message: ImMessage): ImMessage {
  // A voice like right behind the sender's own text is no greeting and skips the limit; a second
  // like right behind the first is one again.
  checkMayWriteTo(world, me, message.receiver, { greets: isGreeting(world, message) })
  const { elementType, data, image, sound } = message
  switch (elementType) {
    case ElementType.text:
      if (isBlank(data) || data.length > LONGEST_TEXT) throw new Refused()
      return message.with({ image: null, sound: null })
    case ElementType.image:
      if (!isHere(image?.url ?? '')) throw new Refused()
      if (!maySendPhoto(world, me.id, message.receiver)) throw new Refused('亲密等级达到1级就可以发图片啦')
      return message.with({ data: '', sound: null })
    case ElementType.sound:
      if (!isHere(sound?.url ?? '') || sound!.duration > LONGEST_SOUND) throw new Refused()
      return message.with({ data: '', image: null })
    case ElementType.custom: {
      // The length, at most 8000, is tested before the content is parsed. Too long gives false,
      // which the next line refuses just like empty content.
      const content = data.length <= 2 * LONGEST_TEXT && cleanCustomMessage(world, data)
      if (!content) throw new Refused()
      return message.with({ data: content, image: null, sound: null })
    }
    // A new element type is refused until it gets a case of its own.
    default:
      throw new Refused()
  }
}
