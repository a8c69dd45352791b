import { levelBands } from '../pictures/levels'
import type { World } from '../World'

export const EXP_OF_LEVEL = 120
export const HIGHEST_LEVEL = levelBands.at(-1)!.max

/** For talking, sharing, giving and coming back, as the page of levels says. Enough of it is the next level. */
export function addExperience(world: World, id: number, points: number) {
  const person = world.people.get(id)
  if (!person) return
  const total = person.exp + Math.ceil(points)
  const level = Math.min(HIGHEST_LEVEL, Math.floor(total / EXP_OF_LEVEL))
  world.people.change(id, { exp: total, level: Math.max(person.level, level) }) // no level is ever lost
}
