import type { World } from '../World'
import { FREE_SEATS } from './bonds'

const PRICE = 520

/** What the next seat costs, and which one it would be. */
export const seatQuote = (world: World, id: number) => {
  const bought = world.boughtSeats.get(id) ?? 0
  return { cost_diamond: PRICE * (bought + 1), next_seat_cnt: FREE_SEATS + bought + 1 }
}
