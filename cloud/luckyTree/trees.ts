import { refuse } from '../server/http'
import type { Table } from '../store/Table'
import { weekNow } from '../time'
import type { World } from '../World'
import { LUCK_TOTAL, luckPrizes, type MilestonePrize, weeklyPrize } from './prizes'

// What each person has at the lucky tree, and which prizes they have reached.

/** What somebody has at the lucky tree. */
export interface Tree {
  packs: number
  crystals: number
  luck: number
  week: number
  weeklyDraws: number
  /** Which of `DRAW_SIZES` they have used: the first time of each brings twice the luck. */
  triedTimes: readonly number[]
}

declare module '../World' {
  interface World {
    trees: Table<Tree>
  }
}

/** Packs that everybody gets to try it. */
const FIRST_PACKS = 3

export function treeOf(world: World, id: number): Readonly<Tree> {
  const week = weekNow()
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

/** How many gifts people can draw at once. */
export const DRAW_SIZES = [1, 10, 100]

/** Which sizes somebody has not used yet, and which bring twice the luck for it. */
export const untriedDrawSizes = (world: World, id: number) => {
  const { triedTimes } = treeOf(world, id)
  return DRAW_SIZES.filter((times) => times > 1 && !triedTimes.includes(times))
}

/** The prizes between two values of luck, also where it began anew in between. */
export function reachedPrizes(from: number, to: number): MilestonePrize[] {
  const laps = Array.from({ length: Math.floor(to / LUCK_TOTAL) + 1 }, (_, lap) => lap * LUCK_TOTAL)
  return laps.flatMap((lap) => luckPrizes.filter(({ at }) => lap + at > from && lap + at <= to))
}

/** Takes the packs for so many draws. Gives the prizes for luck and for the week that are reached with them. */
export function spendPacks(
  world: World,
  id: number,
  times: number,
): { luck: MilestonePrize[]; weekly: MilestonePrize[] } {
  const { packs, luck, weeklyDraws, triedTimes } = treeOf(world, id)
  const height = luck + times * (untriedDrawSizes(world, id).includes(times) ? 2 : 1)
  changeTree(world, id, {
    packs: packs - times,
    luck: height % LUCK_TOTAL,
    weeklyDraws: weeklyDraws + times,
    triedTimes: triedTimes.includes(times) ? triedTimes : [...triedTimes, times],
  })
  const isWeekDone = weeklyDraws < weeklyPrize.at && weeklyDraws + times >= weeklyPrize.at
  return { luck: reachedPrizes(luck, height), weekly: isWeekDone ? [weeklyPrize] : [] }
}
