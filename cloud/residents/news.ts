import type { Scene } from '../pictures/photos'
import type { World } from '../World'
import { HAPPENED, SEEN, THOUGHTS } from './newsWords'

declare module '../World' {
  interface Facts {
    /** How many pieces of news residents have told, without and with a photo. */
    newsTold: number
    sightsTold: number
  }
}

/** Takes the next of `all` with a thought: two paragraphs. Each is told with every thought before one comes again. */
function next<T>(world: World, name: 'newsTold' | 'sightsTold', all: readonly T[]): [T, thought: string] {
  const told = world.facts.get(name) ?? 0
  world.facts.put(name, told + 1)
  const [round, at] = [Math.floor(told / all.length), told % all.length]
  return [all[at]!, THOUGHTS[(at + round) % THOUGHTS.length]!]
}

/** Something new that a resident tells; it takes more than a thousand before one comes again. */
export const nextNews = (world: World) => next(world, 'newsTold', HAPPENED).join('\n')

/** Something that a resident has seen, and what its photo shows. */
export function nextSight(world: World): { text: string; scene: Scene } {
  const [[words, scene], thought] = next(world, 'sightsTold', SEEN)
  return { text: `${words}\n${thought}`, scene }
}
