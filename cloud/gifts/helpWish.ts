import type { GiftInfoModel } from '../../src/models/gift'
import { ServiceAccount } from '../../src/models/im'
import { DressupKind } from '../../src/models/shop'
import { SystemNotice } from '../../src/models/systemNotice'
import type { WishModel } from '../../src/models/wish'
import { sayFrom } from '../messages/say'
import { userInfoOf } from '../people/people'
import { type Deeds, later, residentsNow } from '../residents/later'
import { tellNewLook } from '../rooms/liveRoom'
import { addToWardrobe } from '../shop/wardrobe'
import { trForAll } from '../texts'
import { weekNow } from '../time'
import { newId, type World } from '../World'
import { areAllFull, currentOf, isFull, REWARD_FRAME, tellRoom, wishesOf, wishModelOf } from './wishRecords'

// How gifts count for wishes, and what somebody earns when all of theirs have come true.

const REWARD_DAYS = 7
const SECOND_MS = 1000

/**
 * What a room is told when a gift counts for a wish: how far that is now, and which wish is next. None follows the one that
 * earned the reward: then the room congratulates.
 */
function progressOf(world: World, from: number, to: number, giftId: number, isRewarded: boolean): WishModel {
  const wishes = wishModelOf(world, world.people.get(to)!)
  const helped = wishes.wishGifts.find((wish) => wish.gift.id === giftId)!
  const current = wishes.wishGifts.find((wish) => !wish.isFulfilled)
  return wishes.with({
    sender: userInfoOf(world.people.get(from)!),
    wishGift: helped,
    nextWishGift: isRewarded ? null : (current ?? helped),
    wishGifts: undefined,
  })
}

/** Counts a gift for its receiver's wish. Call it when the gift has been told: a room congratulates afterwards. */
export function helpWish(world: World, from: number, to: number, gift: GiftInfoModel, count: number) {
  const found = wishesOf(world, to).find(([, wish]) => wish.giftId === gift.id)
  if (!found || isFull(found[1])) return
  const [key, wish] = found
  const current = Math.min(wish.target, currentOf(wish) + count)
  world.wishes.put(key, { ...wish, current, week: weekNow() })
  const help = { giftId: gift.id, count, at: Date.now() }
  const id = newId(world)
  world.wishHelps.put([to, 'helpedMe', id], { ...help, person: from })
  world.wishHelps.put([from, 'helped', id], { ...help, person: to })
  // Once a week: who takes a fulfilled wish back, and has another one fulfilled, has earned nothing new.
  const isRewarded = areAllFull(world, to) && world.wishRewards.get(to)?.week !== weekNow()
  if (isRewarded) giveReward(world, to)
  tellRoom(world, world.whereabouts.get(to), 'wish_gift_process', () =>
    progressOf(world, from, to, gift.id, isRewarded),
  )
  if (isRewarded) tellNewLook(world, to)
}

/** Puts the frame on, for as long as they own it. */
function giveReward(world: World, person: number) {
  const { frameId } = world.people.get(person)!
  const frameBefore = frameId === REWARD_FRAME ? (world.wishRewards.get(person)?.frameBefore ?? 0) : frameId
  world.wishRewards.put(person, { week: weekNow(), frameBefore })
  world.people.change(person, { frameId: REWARD_FRAME })
  const frame = [person, DressupKind.avatarFrame, REWARD_FRAME] as const
  if (world.wardrobes.get(frame) !== 0) {
    addToWardrobe(world, frame, REWARD_DAYS)
    const until = world.wardrobes.get(frame)!
    // Right before it leaves their wardrobe: that leaves them without any.
    later(world, until - residentsNow(world) - SECOND_MS, 'endWishFrame', { person, until })
  }
  const notice = SystemNotice.of({
    title: trForAll('你的6个心愿都实现啦'),
    desc: trForAll('心愿头像框已经戴上，7天内有效'),
    extra: { business_type: 3 },
  })
  sayFrom(world, ServiceAccount.system, person, 'system_notice', notice)
}

/** Puts on what they wore before, if that is still theirs. */
export function endWishFrame(world: World, { person, until }: Deeds['endWishFrame']) {
  const ownedUntil = (frameId: number) => world.wardrobes.get([person, DressupKind.avatarFrame, frameId])
  if (ownedUntil(REWARD_FRAME) !== until || world.people.get(person)?.frameId !== REWARD_FRAME) return
  const { frameBefore } = world.wishRewards.get(person)!
  world.people.change(person, { frameId: ownedUntil(frameBefore) === undefined ? 0 : frameBefore })
  tellNewLook(world, person)
}
