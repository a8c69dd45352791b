import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { freeGift } from './catalogue'

declare module '../World' {
  interface World {
    /** When somebody in a room can give the free gift. */
    freeGiftTimes: Table<number, [room: number, person: number]>
  }
}

/** The phone counts its seconds on its own, from a little before it is inside. On a slow line it is this far ahead. */
const LENIENT_MS = 10_000

const wait = (world: World, room: number, person: number, seconds: number) =>
  world.freeGiftTimes.put([room, person], Date.now() + seconds * 1000 - LENIENT_MS)

/** Somebody came in. Who never left, as the cloud sees it, goes on waiting. */
export function startWaiting(world: World, room: number, person: number) {
  if (!world.freeGiftTimes.has([room, person])) wait(world, room, person, freeGift.firstWait)
}

export const stopWaiting = (world: World, room: number, person: number) => world.freeGiftTimes.remove([room, person])

/** One for one person, and then it is waited for anew. */
export function takeFreeGift(world: World, room: number, person: number, count: number) {
  if (count !== 1) throw refuse('免费礼物只能赠送一个噢～')
  if (Date.now() < (world.freeGiftTimes.get([room, person]) ?? Infinity)) throw refuse('倒计时结束后才可以赠送哦~')
  wait(world, room, person, freeGift.nextWait)
}
