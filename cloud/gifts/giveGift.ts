import {
  type GiftInfoModel,
  type GiftUserInfo,
  SendGiftInfo,
  SendGiftPlayModel,
  SendGiftResultModel,
} from '../../src/models/gift'
import { addIntimacy } from '../intimacy/addIntimacy'
import { bless } from '../intimacy/bonds'
import { hearMessage } from '../messages/company'
import { sayFor } from '../messages/say'
import { moveDiamonds } from '../money/moveDiamonds'
import { addExperience } from '../people/addExperience'
import { FIRST_PERSON_ID } from '../people/people'
import { tellNewLook } from '../rooms/live'
import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { trGift } from './catalogue'
import { giftUserOf, noteGift } from './given'
import { helpWish } from './wishing'

declare module '../World' {
  interface World {
    /** How many of each gift lie in people's backpacks. */
    backpacks: Table<number, [person: number, giftId: number]>
  }
}

/** So many given, or received, count like one word that was said. */
const DIAMONDS_OF_EXP = 10

/** A film is seen a few times at most, however many gifts there are. */
const MOST_PLAYS = 3

export interface Giving {
  from: number
  /** Each of them gets `count`. */
  to: readonly number[]
  gift: GiftInfoModel
  count: number
  isFromBackpack?: boolean
}

/** Pays gifts and hands them over. What is refused throws, and undoes the step. */
export function payAndHandOver(world: World, giving: Giving): SendGiftResultModel {
  const { from, to, gift, count, isFromBackpack = false } = giving
  // What has no price is no gift, such as a crystal: any number of them would be had for nothing.
  if (gift.price === 0 && !gift.isFree) throw refuse('礼物不存在')
  if (!(count >= 1)) throw refuse('礼物数量不正确')
  for (const id of to) checkReceiver(world, from, id)
  const total = count * to.length
  const remainCount = isFromBackpack ? takeFromBackpack(world, from, gift.id, total) : null
  const diamondBalance = moveDiamonds(world, from, isFromBackpack ? 0 : -gift.price * total, 'giftSent')
  for (const id of to) {
    moveDiamonds(world, id, gift.targetDiamondIncrease * count, 'giftReceived')
    addIntimacy(world, from, id, gift.price * count)
    bless(world, from, id, gift.price * count)
    for (const one of [from, id]) addExperience(world, one, (gift.price * count) / DIAMONDS_OF_EXP)
    // A wall bears names, and those cannot be had for nothing.
    if (!gift.isFree) noteGift(world, { from, to: id, giftId: gift.id, count, at: Date.now() })
    if (helpWish(world, from, id, gift, count)) tellNewLook(world, id)
  }
  const playCount = Math.min(count, MOST_PLAYS)
  const play = SendGiftPlayModel.of({ playCount, giftId: gift.id, animId: gift.animId, remainCount })
  return SendGiftResultModel.of({ diamondBalance, gift: play })
}

/** Between two people: both find a card in their chat. Who blocked somebody hears nothing of them there. */
export function giveGift(world: World, { to, ...giving }: Omit<Giving, 'to'> & { to: number }): SendGiftResultModel {
  const { from, gift, count } = giving
  if (gift.isFree) throw refuse('礼物不存在')
  if (world.blocks.has([to, from])) throw refuse('对方暂时不想收到你的礼物')
  const result = payAndHandOver(world, { ...giving, to: [to] })
  const receiver = giftUserOf(world.people.get(to)!)
  const telling = tellingOf(world, from, [receiver], gift, count).with({ sceneType: 1, sceneId: to })
  const id = sayFor(world, from, to, 'give_gift', telling)
  hearMessage(world, { id, sender: from, receiver: to })
  return result
}

/** What others hear of a gift. */
export const tellingOf = (
  world: World,
  from: number,
  receivers: readonly GiftUserInfo[],
  gift: GiftInfoModel,
  count: number,
) =>
  SendGiftInfo.of({
    sender: giftUserOf(world.people.get(from)!),
    receiver: receivers[0],
    receivers,
    gift: trGift(gift),
    giftCnt: count,
  })

function checkReceiver(world: World, from: number, to: number) {
  const person = world.people.get(to)
  const isSomebody = person?.isRegistered && person.destroyedAt === null && to >= FIRST_PERSON_ID
  if (!isSomebody) throw refuse('用户不存在')
  if (to === from) throw refuse('不能给自己送礼物')
}

export function putIntoBackpack(world: World, person: number, giftId: number, count: number) {
  world.backpacks.put([person, giftId], (world.backpacks.get([person, giftId]) ?? 0) + count)
}

/** Gives what is left of it. */
export function takeFromBackpack(world: World, person: number, giftId: number, count: number): number {
  const left = (world.backpacks.get([person, giftId]) ?? 0) - count
  if (left < 0) throw refuse('礼物数量不足')
  if (left > 0) world.backpacks.put([person, giftId], left)
  else world.backpacks.remove([person, giftId])
  return left
}
