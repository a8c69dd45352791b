import type { Table } from '../store/Table'
import { newId, type World } from '../World'

/** What residents do by themselves, and what they have to know for it. A subject adds its own beside its code. */
export interface Deeds {}

export type DeedTable = { [K in keyof Deeds]: (world: World, about: Deeds[K]) => void }

interface Plan {
  deed: keyof Deeds
  about: Deeds[keyof Deeds]
}

declare module '../World' {
  interface World {
    deeds: Partial<DeedTable>
    /** What residents are going to do, by the time on their clock. */
    plans: Table<Plan, [at: number, id: number]>
  }
  interface Facts {
    /** How far the residents' clock is ahead of ours. */
    residentsAheadMs: number
  }
}

export const residentsNow = (world: World) => Date.now() + (world.facts.get('residentsAheadMs') ?? 0)

/** Lets a resident do something after a while, also when the cloud has been started again by then. */
export function later<K extends keyof Deeds>(world: World, ms: number, deed: K, about: Deeds[K]) {
  world.plans.put([residentsNow(world) + Math.round(ms), newId(world)], { deed, about })
}
