import { moveDiamonds } from '../money/moveDiamonds'
import type { World } from '../World'
import { FREE_SEATS, freeSeatsOf } from './bonds'

const PRICE = 520

const boughtBy = (world: World, id: number) => world.boughtSeats.get(id) ?? 0

/** What the next seat costs, and which one it would be. */
export const seatQuote = (world: World, id: number) => {
  const bought = boughtBy(world, id)
  return { cost_diamond: PRICE * (bought + 1), next_seat_cnt: FREE_SEATS + bought + 1 }
}

export const addSeat = (world: World, id: number) => world.boughtSeats.put(id, boughtBy(world, id) + 1)

/** Buys one more seat for a relation. Gives the diamonds that are left. */
export function buySeat(world: World, id: number): number {
  const balance = moveDiamonds(world, id, -seatQuote(world, id).cost_diamond, 'relationSeat')
  addSeat(world, id)
  return balance
}

/** Older versions let people agree without a free seat. They get the missing ones, so that what they bought is free. */
export function addMissingSeats(world: World) {
  for (const id of new Set(world.bondsOf.keys().map(([person]) => person))) {
    const missing = -freeSeatsOf(world, id)
    if (missing > 0) world.boughtSeats.put(id, boughtBy(world, id) * 2 + missing)
  }
}
