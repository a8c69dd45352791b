import { TOO_FEW_DIAMONDS } from '../../src/models/payment'
import { type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'

// The ledger of all diamonds.

/** Why diamonds come or go. A new way to earn or spend them adds its reason here. */
export type Reason =
  | 'welcome'
  | 'checkIn'
  | 'task'
  | 'fiveStars'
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
  /** Negative when they were spent. */
  amount: number
  reason: Reason
  /** How many they had afterwards. */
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
 * Adds diamonds or, with a negative amount, takes them, and gives how many are left. All changes pass through here. Who
 * has too few is refused, which undoes the whole step: nobody keeps what they could not pay.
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

export const money: CloudModule = {
  tables: ['ledger'],

  // Seeded people begin with diamonds: an entry for these keeps the ledger's sum equal to what they have.
  seed(world) {
    for (const { id, diamonds } of world.people.values())
      if (diamonds > 0)
        world.ledger.put([id, newId(world)], { amount: diamonds, reason: 'welcome', balance: diamonds, at: Date.now() })
  },
}
