import { personBy } from '../people/peopleCommands'
import { numberIn } from '../server/commands'
import { type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { allRings } from './relationTypes'

// The rings that people have. One goes with each letter that asks for a relation.

declare module '../World' {
  interface World {
    /** How many of each ring somebody has. */
    rings: Table<number, [person: number, ringId: number]>
  }
}

export const countRings = (world: World, person: number, ringId: number) => world.rings.get([person, ringId]) ?? 0

export function takeRing(world: World, person: number, ringId: number) {
  const left = countRings(world, person, ringId) - 1
  if (left < 0) throw refuse('你没有这个道具了')
  world.rings.put([person, ringId], left)
}

export const addRing = (world: World, person: number, ringId: number) =>
  world.rings.put([person, ringId], countRings(world, person, ringId) + 1)

/** Before there was a shop everybody had so many of each ring, and only who had used one had a record. */
const ONCE_GIVEN = 3

export const rings: CloudModule = {
  tables: ['rings'],

  seed(world) {
    if (!world.facts.get('filled')?.includes('intimacy')) return
    for (const person of world.people.keys())
      for (const { look } of allRings)
        if (!world.rings.has([person, look.id])) world.rings.put([person, look.id], ONCE_GIVEN)
  },

  commands: {
    rings: {
      usage: 'rings NUMBER COUNT        how many of each ring somebody has',
      run({ world }, [number, count]) {
        const { id } = personBy(world, number)
        const each = numberIn(count)
        for (const { look } of allRings) world.rings.put([id, look.id], each)
        return 'done'
      },
    },
  },
}
