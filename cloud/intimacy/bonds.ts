import { CP_TYPE_ID } from '../../src/models/intimacy'
import type { Table } from '../store/Table'
import type { World } from '../World'

/** The relation that two people have, had, or may have. Each pair has one record, and so one relation at a time. */
export interface Bond {
  unionId: string
  typeId: number
  /** Who asked, and who was asked. */
  pair: readonly [number, number]
  /** `asked`: the first waits for an answer of the second. `apart`: it is over, or never began. */
  state: 'asked' | 'bound' | 'apart'
  /** When this state began. */
  since: number
  /** Grows with gifts between the two. It stays when they part, and counts again if they come back together. */
  blessing: number
  propId: number
  /** The letter that asked. Only the newest can be answered. `messageId`: its message in their chat. */
  letter: { id: number; messageId: string; content: string } | null
  /** The letter by which one of the two wants to part, while it waits for an answer. */
  release?: { id: number; by: number; messageId: string; content: string } | null
}

declare module '../World' {
  interface World {
    bonds: Table<Bond, string>
    /** The bonds of each person. */
    bondsOf: Table<string, [person: number, unionId: string]>
    /** How many seats somebody bought. */
    boughtSeats: Table<number>
  }
}

/** Seats for relations that everybody has; more can be bought. */
export const INITIAL_SEATS = 3

export const unionIdOf = (one: number, other: number) => `${Math.min(one, other)}-${Math.max(one, other)}`
export const partnerIn = ({ pair }: Pick<Bond, 'pair'>, id: number) => (pair[0] === id ? pair[1] : pair[0])

export function putBond(world: World, bond: Bond) {
  world.bonds.put(bond.unionId, bond)
  for (const id of bond.pair) world.bondsOf.put([id, bond.unionId], bond.unionId)
}

export function addBlessing(world: World, one: number, other: number, amount: number) {
  const bond = world.bonds.get(unionIdOf(one, other))
  if (bond?.state === 'bound') putBond(world, { ...bond, blessing: bond.blessing + amount })
}

const everyBondOf = (world: World, id: number) =>
  world.bondsOf.values({ under: [id] }).map((unionId) => world.bonds.get(unionId)!)

export const bondsOf = (world: World, id: number) => everyBondOf(world, id).filter(({ state }) => state === 'bound')

/** Letters that wait for an answer, sent or received. */
export const openBondsOf = (world: World, id: number) => everyBondOf(world, id).filter(({ state }) => state === 'asked')

export const askedBy = (world: World, id: number) => openBondsOf(world, id).filter(({ pair }) => pair[0] === id)

export const isCp = ({ typeId }: Pick<Bond, 'typeId'>) => typeId === CP_TYPE_ID
export const cpOf = (world: World, id: number) => bondsOf(world, id).find(isCp)

/** How many more relations somebody can have. Letters that wait for an answer count; a CP takes no seat. */
export function freeSeatsOf(world: World, id: number): number {
  const taken = [...bondsOf(world, id), ...askedBy(world, id)].filter((bond) => !isCp(bond))
  return INITIAL_SEATS + (world.boughtSeats.get(id) ?? 0) - taken.length
}
