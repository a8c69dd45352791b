import type { Table } from '../store/Table'
import { dayOf } from '../time'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** Since when somebody is in a room. */
    roomVisits: Table<number>
    /** How long somebody was in rooms on a day, in milliseconds; a visit that still lasts is not in it. */
    roomTimes: Table<number, [person: number, day: number]>
  }
}

/** How long the present visit has lasted today, in milliseconds. */
function sinceToday(world: World, person: number): number {
  const began = world.roomVisits.get(person)
  return began === undefined ? 0 : Date.now() - Math.max(began, new Date().setHours(0, 0, 0, 0))
}

/** How long somebody was in rooms today, in milliseconds. */
export const timeInRoomsToday = (world: World, person: number) =>
  (world.roomTimes.get([person, dayOf()]) ?? 0) + sinceToday(world, person)

export function endVisit(world: World, person: number) {
  world.roomTimes.put([person, dayOf()], timeInRoomsToday(world, person))
  world.roomVisits.remove(person)
}

export function beginVisit(world: World, person: number) {
  if (world.roomVisits.has(person)) endVisit(world, person)
  world.roomVisits.put(person, Date.now())
}
