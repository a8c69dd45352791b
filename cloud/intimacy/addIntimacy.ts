import type { Subject } from '../http'
import { personBy } from '../peopleCommands'
import type { Table } from '../store/Table'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** How close two people are, whoever of them is named first. */
    closeness: Table<number, [lower: number, higher: number]>
  }
}

const pairOf = (one: number, other: number): [number, number] => [Math.min(one, other), Math.max(one, other)]

export const intimacyBetween = (world: World, one: number, other: number) =>
  world.closeness.get(pairOf(one, other)) ?? 0

/** Whatever brings two people closer comes through here: words, gifts, relations. It gives what they have now. */
export function addIntimacy(world: World, one: number, other: number, amount: number): number {
  const now = intimacyBetween(world, one, other) + amount
  world.closeness.put(pairOf(one, other), now)
  return now
}

export const closeness: Subject = {
  tables: ['closeness'],

  commands: {
    closer: {
      usage: 'closer ONE OTHER POINTS   brings two people closer; 20 points are the first level',
      run({ world }, [one, other, points]) {
        const now = addIntimacy(world, personBy(world, one).id, personBy(world, other).id, Number(points) || 0)
        return `they have ${now} points now`
      },
    },
  },
}
