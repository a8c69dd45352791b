import { refuse } from './http'
import { RateLimit } from './RateLimit'

/**
 * For what one person does and everybody hears of. Gives a check that refuses who does it more often than `most` times
 * within `ms`: choose more than anybody could by hand.
 */
export function limitEach(most: number, ms: number): (userId: number) => void {
  const limit = new RateLimit(most, ms)
  return (userId) => {
    if (!limit.admits(userId)) throw refuse('太快啦，歇一下再试')
  }
}
