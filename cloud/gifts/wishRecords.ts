import type { RoomDataOf } from '../../src/models/roomKinds'
import { WishGiftModel, WishModel, WishTaskModel, WishTasks } from '../../src/models/wish'
import { sayToGroup } from '../messages/say'
import { type Person, userInfoOf } from '../people/people'
import { channelOf } from '../rooms/Room'
import type { Table } from '../store/Table'
import { weekNow } from '../time'
import type { World } from '../World'
import { giftById } from './giftCatalogue'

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
export type HelpSide = 'helpedMe' | 'helped'

declare module '../World' {
  interface World {
    wishes: Table<Wish, [person: number, sort: number]>
    wishHelps: Table<Help, [person: number, side: HelpSide, id: number]>
    /** In which week somebody has last earned the frame, and which one they wore before. */
    wishRewards: Table<{ week: number; frameBefore: number }>
  }
}
declare module '../residents/later' {
  interface Deeds {
    /** The frame has run out, unless it was earned again meanwhile. */
    endWishFrame: { person: number; until: number }
  }
}

export const MOST_WISHES = 6
/** The frame that somebody earns once all six wishes have come true. */
export const REWARD_FRAME = 5

function endOfWeek(): number {
  const day = new Date(new Date().setHours(0, 0, 0, 0))
  return day.setDate(day.getDate() + 7 - ((day.getDay() + 6) % 7))
}

export const currentOf = (wish: Readonly<Wish>) => (wish.week === weekNow() ? wish.current : 0)
export const isFull = (wish: Readonly<Wish>) => currentOf(wish) >= wish.target

export const wishesOf = (world: World, id: number) => world.wishes.entries({ under: [id] })
export const areAllFull = (world: World, id: number) => {
  const wishes = wishesOf(world, id)
  return wishes.length === MOST_WISHES && wishes.every(([, wish]) => isFull(wish))
}

export function wishModelOf(world: World, person: Readonly<Person>): WishModel {
  const wishGifts = wishesOf(world, person.id).map(([[, sort], wish]) =>
    WishGiftModel.whole({
      gift: giftById(wish.giftId)!,
      sort,
      currentCnt: currentOf(wish),
      targetCnt: wish.target,
    }),
  )
  const open = wishGifts.filter((wish) => !wish.isFulfilled)
  return WishModel.whole({
    user: userInfoOf(person),
    wishTask: WishTaskModel.whole({
      id: weekNow(),
      expireTime: endOfWeek(),
      status: areAllFull(world, person.id) ? 'completed' : 'underway',
      rewardIcon: `cloud:/pictures/frame/${REWARD_FRAME}.webp`,
    }),
    wishGift: open[0] ?? wishGifts.at(-1),
    nextWishGift: open[1],
    wishGifts,
    sender: undefined,
  })
}

/** Tells the room that somebody is in. */
export function tellRoom<C extends 'wish_tasks_update' | 'wish_gift_process'>(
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
  WishTasks.whole({
    wishTasks: world.whereabouts
      .entries({ fits: (at) => at === room })
      .filter(([id]) => hasWishes(world, id))
      .map(([id]) => wishModelOf(world, world.people.get(id)!)),
  })

/** Tells a room that the wishes of somebody there have changed. */
export const tellWishes = (world: World, person: number, room = world.whereabouts.get(person)) =>
  tellRoom(world, room, 'wish_tasks_update', () => wishesIn(world, room!))

/** Call when somebody enters or leaves a room: it shows the wishes of those inside. */
export function updateRoomWishes(world: World, person: number, room: number) {
  if (hasWishes(world, person)) tellWishes(world, person, room)
}
