import { CP_TYPE_ID } from '../../src/models/intimacy'
import type { Table } from '../store/Table'
import type { World } from '../World'

/** What two people are to each other, or have been. Each pair has one record, so they are never two things at once. */
export interface Bond {
  unionId: string
  typeId: number
  /** Who asked, and who was asked. */
  pair: readonly [number, number]
  /** The one waits for the other's answer, they are bound, or it is over. */
  state: 'asked' | 'bound' | 'apart'
  /** When that began. */
  since: number
  /** Grows with what the two give each other, and stays for the next time. */
  blessing: number
  propId: number
  /** The question. Only the newest can be answered; `messageId` is where it stands in their chat. */
  letter: { id: number; messageId: string; content: string } | null
  /** One of the two wants to part, and waits for the other's answer. */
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

export const FREE_SEATS = 3

export const unionOf = (one: number, other: number) => `${Math.min(one, other)}-${Math.max(one, other)}`
export const partnerIn = ({ pair }: Pick<Bond, 'pair'>, id: number) => (pair[0] === id ? pair[1] : pair[0])

export function putBond(world: World, bond: Bond) {
  world.bonds.put(bond.unionId, bond)
  for (const id of bond.pair) world.bondsOf.put([id, bond.unionId], bond.unionId)
}

export function addBlessing(world: World, one: number, other: number, amount: number) {
  const bond = world.bonds.get(unionOf(one, other))
  if (bond?.state === 'bound') putBond(world, { ...bond, blessing: bond.blessing + amount })
}

const everyBondOf = (world: World, id: number) =>
  world.bondsOf.values({ under: [id] }).map((unionId) => world.bonds.get(unionId)!)

export const bondsOf = (world: World, id: number) => everyBondOf(world, id).filter(({ state }) => state === 'bound')

/** Questions that still wait, whoever of the two asked. */
export const openBondsOf = (world: World, id: number) => everyBondOf(world, id).filter(({ state }) => state === 'asked')

export const askedBy = (world: World, id: number) => openBondsOf(world, id).filter(({ pair }) => pair[0] === id)

export const isCp = ({ typeId }: Pick<Bond, 'typeId'>) => typeId === CP_TYPE_ID
export const cpOf = (world: World, id: number) => bondsOf(world, id).find(isCp)

/** A CP has a place of its own. A question holds its seat until it is answered. */
export function freeSeatsOf(world: World, id: number): number {
  const taken = [...bondsOf(world, id), ...askedBy(world, id)].filter((bond) => !isCp(bond))
  return FREE_SEATS + (world.boughtSeats.get(id) ?? 0) - taken.length
}
