import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { freeGift } from './giftCatalogue'

// The free gift of rooms, for which people have to wait.

declare module '../World' {
  interface World {
    /** When somebody in a room can give the free gift. */
    freeGiftTimes: Table<number, [room: number, person: number]>
  }
}

/** The app counts the wait by itself, and begins a little earlier. On a slow connection it is this far ahead. */
const LENIENT_MS = 10_000

const wait = (world: World, room: number, person: number, seconds: number) =>
  world.freeGiftTimes.put([room, person], Date.now() + seconds * 1000 - LENIENT_MS)

/** Call when somebody enters a room. A wait that has begun goes on: they may only have connected again. */
export function startFreeGiftWait(world: World, room: number, person: number) {
  if (!world.freeGiftTimes.has([room, person])) wait(world, room, person, freeGift.firstWait)
}

export const stopFreeGiftWait = (world: World, room: number, person: number) =>
  world.freeGiftTimes.remove([room, person])

/** Lets somebody give the free gift, and begins the next wait. Refuses more than one, and one that is too early. */
export function takeFreeGift(world: World, room: number, person: number, count: number) {
  if (count !== 1) throw refuse('免费礼物只能赠送一个噢～')
  if (Date.now() < (world.freeGiftTimes.get([room, person]) ?? Infinity)) throw refuse('倒计时结束后才可以赠送哦~')
  wait(world, room, person, freeGift.nextWait)
}
