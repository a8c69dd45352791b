import { levelBands } from '../pictures/levels'
import type { World } from '../World'

export const EXP_OF_LEVEL = 120
export const HIGHEST_LEVEL = levelBands.at(-1)!.max

/** Talking, sharing, giving and coming back let people grow, as the page of levels says. No level is ever lost. */
export function addExperience(world: World, id: number, exp: number) {
  const person = world.people.get(id)
  if (!person) return
  const total = person.exp + Math.ceil(exp)
  const level = Math.min(HIGHEST_LEVEL, Math.floor(total / EXP_OF_LEVEL))
  world.people.change(id, { exp: total, level: Math.max(person.level, level) })
}
