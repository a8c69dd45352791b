import {
  type GiftInfoModel,
  type GiftUserInfo,
  SendGiftInfo,
  SendGiftPlayModel,
  SendGiftResultModel,
} from '../../src/models/gift'
import { addIntimacy } from '../intimacy/addIntimacy'
import { addBlessing } from '../intimacy/bonds'
import { letResidentAnswer } from '../messages/residentAnswers'
import { sayFor } from '../messages/say'
import { moveDiamonds } from '../money/moveDiamonds'
import { addExperience } from '../people/addExperience'
import { FIRST_PERSON_ID } from '../people/people'
import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { giftUserOf, noteGift } from './givenGifts'
import { helpWish } from './helpWish'

/** Gives a gift outside of rooms: both find a card in their chat. Somebody who has blocked the giver gets none. */
export function giveGift(world: World, { to, ...giving }: Omit<Giving, 'to'> & { to: number }): SendGiftResultModel {
  const { from, gift, count } = giving
  if (gift.isFree) throw refuse('礼物不存在')
  if (world.blocks.has([to, from])) throw refuse('对方暂时不想收到你的礼物')
  const result = payAndHandOver(world, { ...giving, to: [to] })
  const receiver = giftUserOf(world.people.get(to)!)
  const message = giftMessageOf(world, from, [receiver], gift, count).with({ sceneType: 1, sceneId: to })
  const id = sayFor(world, from, to, 'give_gift', message)
  helpWish(world, from, to, gift, count)
  letResidentAnswer(world, { id, sender: from, receiver: to })
  return result
}

declare module '../World' {
  interface World {
    /** How many of each gift lie in people's backpacks. */
    backpacks: Table<number, [person: number, giftId: number]>
  }
}

/** So many diamonds, given or received, bring one point of experience. */
const DIAMONDS_OF_EXP = 10

/** The video of a gift plays so often at most, however many were given at once. */
const MOST_PLAYS = 3

export interface Giving {
  from: number
  /** Each of them gets `count`. */
  to: readonly number[]
  gift: GiftInfoModel
  count: number
  isFromBackpack?: boolean
}

/** Pays for gifts and hands them over. A refusal is thrown, and undoes the step. */
export function payAndHandOver(world: World, giving: Giving): SendGiftResultModel {
  const { from, to, gift, count, isFromBackpack = false } = giving
  // Things without a price, such as crystals, can't be given: people would get any number of them for nothing.
  if (gift.price === 0 && !gift.isFree) throw refuse('礼物不存在')
  if (!(count >= 1)) throw refuse('礼物数量不正确')
  for (const id of to) checkReceiver(world, from, id)
  const total = count * to.length
  const remainCount = isFromBackpack ? takeFromBackpack(world, from, gift.id, total) : null
  const diamondBalance = moveDiamonds(world, from, isFromBackpack ? 0 : -gift.price * total, 'giftSent')
  for (const id of to) {
    moveDiamonds(world, id, gift.targetDiamondIncrease * count, 'giftReceived')
    addIntimacy(world, from, id, gift.price * count)
    addBlessing(world, from, id, gift.price * count)
    for (const one of [from, id]) addExperience(world, one, (gift.price * count) / DIAMONDS_OF_EXP)
    // The wall of gifts names whoever gave the most: nobody gets there by free gifts.
    if (!gift.isFree) noteGift(world, { from, to: id, giftId: gift.id, count, at: Date.now() })
  }
  const playCount = Math.min(count, MOST_PLAYS)
  const play = SendGiftPlayModel.whole({ playCount, giftId: gift.id, animId: gift.animId, remainCount })
  return SendGiftResultModel.whole({ diamondBalance, gift: play })
}

/** The message that tells others of a gift. */
export const giftMessageOf = (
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
    gift,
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

/** Gives how many are left. */
export function takeFromBackpack(world: World, person: number, giftId: number, count: number): number {
  const left = (world.backpacks.get([person, giftId]) ?? 0) - count
  if (left < 0) throw refuse('礼物数量不足')
  if (left > 0) world.backpacks.put([person, giftId], left)
  else world.backpacks.remove([person, giftId])
  return left
}
