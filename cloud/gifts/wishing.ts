import type { GiftInfoModel } from '../../src/models/gift'
import { ServiceAccount } from '../../src/models/im'
import { SystemNotice } from '../../src/models/messages'
import type { RoomDataOf } from '../../src/models/roomKinds'
import { DressupKind } from '../../src/models/shop'
import { WishGiftModel, WishModel, WishTaskModel, WishTasks } from '../../src/models/wish'
import { sayFrom, sayToGroup } from '../messages/say'
import { type Person, userInfoOf } from '../people/people'
import { later } from '../residents/later'
import { channelOf } from '../rooms/Room'
import { addToWardrobe } from '../shop/wardrobe'
import type { Table } from '../store/Table'
import { trForAll } from '../texts'
import { DAY_MS, weekNow } from '../time'
import { newId, type World } from '../World'
import { giftById, trGift } from './catalogue'

// What people wish for, and how gifts count for their wishes.

/** A wish for some of one gift. */
interface Wish {
  giftId: number
  target: number
  /** How many arrived in the week `week`. Each week begins anew. */
  current: number
  week: number
}

interface Help {
  /** The other of the two. */
  person: number
  giftId: number
  count: number
  at: number
}
export type Side = 'helpedMe' | 'helped'

declare module '../World' {
  interface World {
    wishes: Table<Wish, [person: number, sort: number]>
    wishHelps: Table<Help, [person: number, side: Side, id: number]>
  }
}
declare module '../residents/later' {
  interface Deeds {
    endWishFrame: { person: number; before: number }
  }
}

export const MOST_WISHES = 6
/** The frame that somebody earns once all six wishes have come true. */
export const REWARD_FRAME = 5
const REWARD_DAYS = 7

function endOfWeek(): number {
  const day = new Date(new Date().setHours(0, 0, 0, 0))
  return day.setDate(day.getDate() + 7 - ((day.getDay() + 6) % 7))
}

const currentOf = (wish: Readonly<Wish>) => (wish.week === weekNow() ? wish.current : 0)
const isFull = (wish: Readonly<Wish>) => currentOf(wish) >= wish.target

export const wishesOf = (world: World, id: number) => world.wishes.entries({ under: [id] })
const areAllFull = (world: World, id: number) => {
  const wishes = wishesOf(world, id)
  return wishes.length === MOST_WISHES && wishes.every(([, wish]) => isFull(wish))
}

export function wishModelOf(world: World, person: Readonly<Person>): WishModel {
  const wishGifts = wishesOf(world, person.id).map(([[, sort], wish]) =>
    WishGiftModel.of({
      gift: trGift(giftById(wish.giftId)!),
      sort,
      currentCnt: currentOf(wish),
      targetCnt: wish.target,
    }),
  )
  const open = wishGifts.filter((wish) => !wish.isFulfilled)
  return WishModel.of({
    user: userInfoOf(person),
    wishTask: WishTaskModel.of({
      id: weekNow(),
      expireTime: endOfWeek(),
      status: areAllFull(world, person.id) ? 'completed' : 'underway',
      rewardIcon: `cloud:/pictures/frame/${REWARD_FRAME}.webp`,
    }),
    wishGift: open[0] ?? wishGifts.at(-1),
    nextWishGift: open[1],
    wishGifts,
  })
}

function tellRoom<C extends 'wish_tasks_update' | 'wish_gift_process'>(
  world: World,
  room: number | undefined,
  cmd: C,
  data: () => RoomDataOf<C>,
) {
  if (room) sayToGroup(world, channelOf(room), cmd, data())
}

const hasWishes = (world: World, id: number) => world.wishes.count({ under: [id] }) > 0

/** The wishes of all who are in a room. */
export const wishesIn = (world: World, room: number): WishTasks =>
  WishTasks.of({
    wishTasks: world.whereabouts
      .entries({ fits: (at) => at === room })
      .filter(([id]) => hasWishes(world, id))
      .map(([id]) => wishModelOf(world, world.people.get(id)!)),
  })

/** Tells a room that the wishes of somebody there have changed. */
export const tellWishes = (world: World, person: number, room = world.whereabouts.get(person)) =>
  tellRoom(world, room, 'wish_tasks_update', () => wishesIn(world, room!))

/** Call when somebody enters or leaves a room: it shows the wishes of those inside. */
export const updateRoomWishes = (world: World, person: number, room: number) =>
  hasWishes(world, person) && tellWishes(world, person, room)

/** What a room is told when a gift counts for a wish: how far that is now, and which wish is next, if any. */
function progressOf(world: World, from: number, to: number, giftId: number): WishModel {
  const wishes = wishModelOf(world, world.people.get(to)!)
  const helped = wishes.wishGifts!.find((wish) => wish.gift.id === giftId)!
  const current = wishes.wishGifts!.find((wish) => !wish.isFulfilled)
  return wishes.with({
    sender: userInfoOf(world.people.get(from)!),
    wishGift: helped,
    nextWishGift: areAllFull(world, to) ? null : (current ?? helped),
    wishGifts: null,
  })
}

/** Counts a gift for its receiver's wish. Gives true if that fulfilled the last of six, which earns them a frame. */
export function helpWish(world: World, from: number, to: number, gift: GiftInfoModel, count: number): boolean {
  const found = wishesOf(world, to).find(([, wish]) => wish.giftId === gift.id)
  if (!found || isFull(found[1])) return false
  const [key, wish] = found
  const current = Math.min(wish.target, currentOf(wish) + count)
  world.wishes.put(key, { ...wish, current, week: weekNow() })
  const help = { giftId: gift.id, count, at: Date.now() }
  const id = newId(world)
  world.wishHelps.put([to, 'helpedMe', id], { ...help, person: from })
  world.wishHelps.put([from, 'helped', id], { ...help, person: to })
  tellRoom(world, world.whereabouts.get(to), 'wish_gift_process', () => progressOf(world, from, to, gift.id))
  if (!areAllFull(world, to)) return false
  const { frameId: before } = world.people.get(to)!
  world.people.change(to, { frameId: REWARD_FRAME })
  if (before !== REWARD_FRAME) later(world, REWARD_DAYS * DAY_MS, 'endWishFrame', { person: to, before })
  const frame = [to, DressupKind.avatarFrame, REWARD_FRAME] as const
  if (world.wardrobes.get(frame) !== 0) addToWardrobe(world, frame, REWARD_DAYS)
  const notice = SystemNotice.of({
    title: trForAll('你的6个心愿都实现啦'),
    desc: trForAll('心愿头像框已经戴上，7天内有效'),
    extra: { business_type: 3 },
  })
  sayFrom(world, ServiceAccount.system, to, 'system_notice', notice)
  return true
}
