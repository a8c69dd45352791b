import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import { dayOf } from '../time'
import type { World } from '../World'
import { LUCK_TOTAL, luckPrizes, type Waiting, weeklyPrize } from './odds'

/** What somebody has at the lucky tree. */
export interface Tree {
  packs: number
  crystals: number
  luck: number
  week: number
  weeklyDraws: number
  /** How many were drawn at a time so far: the first time of each brings twice the luck. */
  triedTimes: readonly number[]
}

declare module '../World' {
  interface World {
    trees: Table<Tree>
  }
}

/** Enough to try it. */
const FIRST_PACKS = 3

/** Weeks begin on Monday; the first of all days was a Thursday. */
const weekOf = () => Math.floor((dayOf() + 3) / 7)

export function treeOf(world: World, id: number): Readonly<Tree> {
  const week = weekOf()
  const fresh: Tree = { packs: FIRST_PACKS, crystals: 0, luck: 0, week, weeklyDraws: 0, triedTimes: [] }
  const tree = world.trees.get(id) ?? fresh
  return tree.week === week ? tree : { ...tree, week, weeklyDraws: 0 }
}

export const changeTree = (world: World, id: number, changes: Partial<Tree>) =>
  world.trees.put(id, { ...treeOf(world, id), ...changes })

export function payCrystals(world: World, id: number, price: number): number {
  const crystals = treeOf(world, id).crystals - price
  if (crystals < 0) throw refuse('水晶不足')
  changeTree(world, id, { crystals })
  return crystals
}

export const SIZES = [1, 10, 100]

/** Which sizes somebody has still to try. */
export const untriedTimes = (world: World, id: number) => {
  const { triedTimes } = treeOf(world, id)
  return SIZES.filter((times) => times > 1 && !triedTimes.includes(times))
}

/** What waits between two heights of luck, where it may have begun anew. */
export function reachedPrizes(from: number, to: number): Waiting[] {
  const laps = Array.from({ length: Math.floor(to / LUCK_TOTAL) + 1 }, (_, lap) => lap * LUCK_TOTAL)
  return laps.flatMap((lap) => luckPrizes.filter(({ at }) => lap + at > from && lap + at <= to))
}

/** Fertilises the tree. Gives the gifts of luck and of the week that this has reached. */
export function spendPacks(world: World, id: number, times: number): { luck: Waiting[]; weekly: Waiting[] } {
  const { packs, luck, weeklyDraws, triedTimes } = treeOf(world, id)
  const height = luck + times * (untriedTimes(world, id).includes(times) ? 2 : 1)
  changeTree(world, id, {
    packs: packs - times,
    luck: height % LUCK_TOTAL,
    weeklyDraws: weeklyDraws + times,
    triedTimes: triedTimes.includes(times) ? triedTimes : [...triedTimes, times],
  })
  const isWeekDone = weeklyDraws < weeklyPrize.at && weeklyDraws + times >= weeklyPrize.at
  return { luck: reachedPrizes(luck, height), weekly: isWeekDone ? [weeklyPrize] : [] }
}
