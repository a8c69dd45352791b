import { TOO_FEW_DIAMONDS } from '../../src/models/payment'
import { refuse, type Subject } from '../server/http'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'

/** What diamonds come from, and what they go to. A subject adds its own where it builds on this. */
export type Reason =
  | 'welcome'
  | 'checkIn'
  | 'task'
  | 'giftSent'
  | 'giftReceived'
  | 'byHand'
  | 'balloon'
  | 'kitchen'
  | 'relationSeat'
  | 'topUp'
  | 'shop'
  | 'luckyTree'

interface Entry {
  /** Below zero: they were spent. */
  amount: number
  reason: Reason
  /** What was left then. */
  balance: number
  at: number
}

declare module '../World' {
  interface World {
    /** Everything that ever happened to a person's diamonds, the newest last. */
    ledger: Table<Entry, [person: number, id: number]>
  }
}

/**
 * The one way in which diamonds come and go. It gives what is left. Who has too few of them is refused, and with that
 * the whole step: nothing is had for nothing.
 */
export function moveDiamonds(world: World, person: number, amount: number, reason: Reason): number {
  const balance = world.people.get(person)!.diamonds + amount
  if (balance < 0) throw refuse('钻石不足', TOO_FEW_DIAMONDS)
  if (!Number.isSafeInteger(balance)) throw new Error(`${amount} diamonds cannot be moved`)
  if (amount === 0) return balance
  world.people.change(person, { diamonds: balance })
  world.ledger.put([person, newId(world)], { amount, reason, balance, at: Date.now() })
  return balance
}

export const money: Subject = {
  tables: ['ledger'],

  // Who lives here from the first day did not come with nothing: what they have is the sum of their ledger too.
  seed(world) {
    for (const { id, diamonds } of world.people.values())
      if (diamonds > 0)
        world.ledger.put([id, newId(world)], { amount: diamonds, reason: 'welcome', balance: diamonds, at: Date.now() })
  },
}
