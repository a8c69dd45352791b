import { moveDiamonds } from '../money/moveDiamonds'
import type { World } from '../World'
import { freeSeatsOf, INITIAL_SEATS } from './bonds'

/** Diamonds for the first further seat for a relation; the second costs twice as much, and so on. */
const PRICE = 520

const boughtBy = (world: World, id: number) => world.boughtSeats.get(id) ?? 0

/** What the next seat costs, and which one it would be. */
export const seatQuote = (world: World, id: number) => {
  const bought = boughtBy(world, id)
  return { cost_diamond: PRICE * (bought + 1), next_seat_cnt: INITIAL_SEATS + bought + 1 }
}

export const addSeat = (world: World, id: number) => world.boughtSeats.put(id, boughtBy(world, id) + 1)

/** Buys one more seat for a relation. Gives the diamonds that are left. */
export function buySeat(world: World, id: number): number {
  const balance = moveDiamonds(world, id, -seatQuote(world, id).cost_diamond, 'relationSeat')
  addSeat(world, id)
  return balance
}

/** Older versions let people agree without a free seat. They get what they lack, and what they had bought is free. */
export function addMissingSeats(world: World) {
  for (const id of new Set(world.bondsOf.keys().map(([person]) => person))) {
    const missing = -freeSeatsOf(world, id)
    if (missing > 0) world.boughtSeats.put(id, boughtBy(world, id) * 2 + missing)
  }
}
