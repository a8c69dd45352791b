import type { Person } from '../people/people'
import { isBlockBetween } from '../people/relations'
import { residentIds } from '../people/seededPeople'
import type { World } from '../World'

/** Whether the cloud speaks for somebody: whoever can sign in speaks for themselves. */
export const isResident = (world: World, id: number) => residentIds.includes(id) && !world.people.get(id)?.phone

/** Residents who could answer this person, in an order that `random` draws. */
export const residentsFor = (world: World, { id }: Pick<Person, 'id'>, random: () => number): number[] =>
  residentIds
    .filter((other) => other !== id && isResident(world, other) && !isBlockBetween(world, id, other))
    .map((other) => ({ other, luck: random() }))
    .sort((one, two) => one.luck - two.luck)
    .map(({ other }) => other)
