import type { Table } from '../store/Table'
import { newId, type World } from '../World'

/** Plans what a resident will do after a while. It is stored, so it happens after a restart too. */
export function later<K extends keyof Deeds>(world: World, ms: number, deed: K, about: Deeds[K]) {
  world.plans.put([residentsNow(world) + Math.round(ms), newId(world)], { deed, about })
}

/** What residents do by themselves, and the data that each deed needs. Modules declare theirs beside their code. */
export interface Deeds {}

export type DeedTable = { [K in keyof Deeds]: (world: World, about: Deeds[K]) => void }

interface Plan {
  deed: keyof Deeds
  about: Deeds[keyof Deeds]
}

declare module '../World' {
  interface World {
    deeds: Partial<DeedTable>
    /** What residents have planned, by the time on their clock. */
    plans: Table<Plan, [at: number, id: number]>
  }
  interface Facts {
    /** How far the residents' clock is ahead, as after `npm run cloud -- wait 10`. */
    residentsAheadMs: number
  }
}

/** The time on the residents' clock. */
export const residentsNow = (world: World) => Date.now() + (world.facts.get('residentsAheadMs') ?? 0)
