import { type GiftInfoModel, SendGiftInfo, SendGiftPlayModel, SendGiftResultModel } from '../../src/models/gift'
import { refuse } from '../http'
import { addIntimacy } from '../intimacy/addIntimacy'
import { sayFor } from '../messages/say'
import { moveDiamonds } from '../money/moveDiamonds'
import { FIRST_PERSON_ID } from '../people'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { giftUserOf, noteGift } from './given'
import { helpWish } from './wishes'

declare module '../World' {
  interface World {
    /** How many of each gift lie in people's backpacks. */
    backpacks: Table<number, [person: number, giftId: number]>
  }
}

/** A film is seen a few times at most, however many gifts there are. */
const MOST_PLAYS = 3

interface Giving {
  from: number
  to: number
  gift: GiftInfoModel
  count: number
  isFromBackpack?: boolean
}

/** Pays a gift and hands it over. What is refused throws, and undoes the step. */
export function giveGift(world: World, giving: Giving): SendGiftResultModel {
  const { from, to, gift, count, isFromBackpack = false } = giving
  if (!(count >= 1)) throw refuse('礼物数量不正确')
  checkReceiver(world, from, to)
  const remainCount = isFromBackpack ? takeFromBackpack(world, from, gift.id, count) : null
  const diamondBalance = moveDiamonds(world, from, isFromBackpack ? 0 : -gift.price * count, 'giftSent')
  moveDiamonds(world, to, gift.targetDiamondIncrease * count, 'giftReceived')
  addIntimacy(world, from, to, gift.price * count)
  noteGift(world, { from, to, giftId: gift.id, count, at: Date.now() })
  helpWish(world, from, to, gift, count)
  sayFor(world, from, to, 'give_gift', cardOf(world, giving))
  const playCount = Math.min(count, MOST_PLAYS)
  const play = SendGiftPlayModel.of({ playCount, giftId: gift.id, animId: gift.animId, remainCount })
  return SendGiftResultModel.of({ diamondBalance, gift: play })
}

/** What both find in their chat. */
function cardOf({ people }: World, { from, to, gift, count }: Giving): SendGiftInfo {
  const [sender, receiver] = [giftUserOf(people.get(from)!), giftUserOf(people.get(to)!)]
  return SendGiftInfo.of({ sender, receiver, receivers: [receiver], gift, giftCnt: count, sceneType: 1, sceneId: to })
}

function checkReceiver(world: World, from: number, to: number) {
  const person = world.people.get(to)
  const isSomebody = person?.isRegistered && person.destroyedAt === null && to >= FIRST_PERSON_ID
  if (!isSomebody) throw refuse('用户不存在')
  if (to === from) throw refuse('不能给自己送礼物')
  if (world.blocks.has([to, from])) throw refuse('对方暂时不想收到你的礼物')
}

function takeFromBackpack(world: World, person: number, giftId: number, count: number): number {
  const left = (world.backpacks.get([person, giftId]) ?? 0) - count
  if (left < 0) throw refuse('礼物数量不足')
  if (left > 0) world.backpacks.put([person, giftId], left)
  else world.backpacks.remove([person, giftId])
  return left
}
