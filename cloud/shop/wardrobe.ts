import { later, residentsNow } from '../residents/later'
import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import { DAY_MS } from '../time'
import type { World } from '../World'

// What people can wear, and until when.

type Owned = readonly [person: number, kind: number, item: number]

declare module '../World' {
  interface World {
    /** Until when somebody may wear something; 0: for good. */
    wardrobes: Table<number, Owned>
  }
}
declare module '../residents/later' {
  interface Deeds {
    endDress: { owned: Owned; until: number }
  }
}

export const hasEnded = (world: World, until: number) => until !== 0 && until <= residentsNow(world)

/** Lets somebody wear an item for some days more; 0: for good. */
export function addToWardrobe(world: World, owned: Owned, days: number) {
  const before = world.wardrobes.get(owned)
  if (before === 0) throw refuse('你已经永久拥有它了')
  const now = residentsNow(world)
  const until = days === 0 ? 0 : Math.max(before ?? now, now) + days * DAY_MS
  world.wardrobes.put(owned, until)
  if (until) later(world, until - now, 'endDress', { owned, until })
}
