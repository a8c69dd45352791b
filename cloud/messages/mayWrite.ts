import { chatKinds, isChatCmd } from '../../src/models/chatKinds'
import { ElementType, type ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import { isObject } from '../../src/models/kinds'
import { intimacyBetween } from '../intimacy/addIntimacy'
import { levelOf } from '../intimacy/levels'
import type { Person } from '../people'
import type { World } from '../World'
import { checkMayGreet, haveTalked } from './greetings'
import { Refused } from './Refused'

/** Photos are for who knows each other: level 1. */
export const maySendPhoto = (world: World, me: number, peer: number) =>
  peer === ServiceAccount.customerService || levelOf(intimacyBetween(world, me, peer)) > 0

/** Who may write to whom: the one place that says so, for the app that asks before and for the line. */
export function checkMayWriteTo(world: World, me: Readonly<Person>, peer: number) {
  if (me.teenLock) throw new Refused('青少年模式下无法发送消息')
  if (peer === ServiceAccount.customerService) return
  const other = world.people.get(peer)
  if (!other || other.destroyedAt !== null || Object.values<number>(ServiceAccount).includes(peer)) {
    throw new Refused('对方账号不存在')
  }
  if (world.blocks.has([me.id, peer])) throw new Refused('你已将对方拉黑，无法发送消息')
  if (world.blocks.has([peer, me.id])) throw new Refused('对方拒收了你的消息')
  if (!haveTalked(world, me.id, peer)) checkMayGreet(world, me, peer)
}

/** The same for a whole message. */
export function checkMayWrite(world: World, me: Readonly<Person>, message: ImMessage) {
  checkMayWriteTo(world, me, message.receiver)
  if (!isFine(message)) throw new Refused()
  if (message.elementType === ElementType.image && !maySendPhoto(world, me.id, message.receiver)) {
    throw new Refused('亲密等级达到1级就可以发图片啦')
  }
}

const LONGEST_TEXT = 4000
const LONGEST_SOUND = 60

/** What people may write to each other; all else is the service's. */
function isFine({ elementType, data, image, sound }: ImMessage): boolean {
  if (elementType === ElementType.text) return data !== '' && data.length <= LONGEST_TEXT
  if (elementType === ElementType.custom) return data.length <= 2 * LONGEST_TEXT && isOpenKind(data)
  if (elementType === ElementType.image) return isUploaded(image?.url)
  return elementType === ElementType.sound && isUploaded(sound?.url) && sound!.duration <= LONGEST_SOUND
}

const isUploaded = (url = '') => url.startsWith('cloud:/')

function isOpenKind(text: string): boolean {
  try {
    const payload = readJson(text)
    if (!isObject(payload) || !isChatCmd(payload.cmd)) return false
    const { writer, data: Data } = chatKinds[payload.cmd]
    ;new (Data as new (json: unknown) => unknown)(payload.data ?? {}) // throws for what it cannot read
    return writer === 'person'
  } catch {
    return false
  }
}
