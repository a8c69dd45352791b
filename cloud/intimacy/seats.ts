import { moveDiamonds } from '../money/moveDiamonds'
import type { World } from '../World'
import { FREE_SEATS } from './bonds'

const PRICE = 520

/** What the next seat costs, and which one it would be. */
export const seatQuote = (world: World, id: number) => {
  const bought = world.boughtSeats.get(id) ?? 0
  return { cost_diamond: PRICE * (bought + 1), next_seat_cnt: FREE_SEATS + bought + 1 }
}

/** Gives the diamonds that are left. */
export function buySeat(world: World, id: number): number {
  const balance = moveDiamonds(world, id, -seatQuote(world, id).cost_diamond, 'relationSeat')
  world.boughtSeats.put(id, (world.boughtSeats.get(id) ?? 0) + 1)
  return balance
}
