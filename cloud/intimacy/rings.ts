import { refuse } from '../http'
import type { Table } from '../store/Table'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** How many of each ring somebody has. */
    rings: Table<number, [person: number, ringId: number]>
  }
}

/** Everybody begins with a few. */
const GIVEN = 3

export const countRings = (world: World, person: number, ringId: number) => world.rings.get([person, ringId]) ?? GIVEN

export function takeRing(world: World, person: number, ringId: number) {
  const left = countRings(world, person, ringId) - 1
  if (left < 0) throw refuse('你没有这个道具了')
  world.rings.put([person, ringId], left)
}

export const returnRing = (world: World, person: number, ringId: number) =>
  world.rings.put([person, ringId], countRings(world, person, ringId) + 1)
