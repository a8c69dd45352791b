import { isBlockBetween } from '../people/followAndBlock'
import type { Person } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { shuffled } from '../shuffled'
import type { World } from '../World'

/** Whether the cloud acts for somebody. It does not for a resident with a phone number: people can sign in as them. */
export const isResident = (world: World, id: number) => residentIds.includes(id) && !world.people.get(id)?.phone

/** Residents who can meet this person, in random order. */
export const residentsFor = (world: World, { id }: Pick<Person, 'id'>, random = Math.random): number[] =>
  shuffled(
    residentIds.filter((other) => other !== id && isResident(world, other) && !isBlockBetween(world, id, other)),
    random,
  )
