import { Store } from './store/Store'
import type { Table } from './store/Table'

/** What there is only one of. */
export interface Facts {
  /** The newest record's number; each record of the world has its own. */
  lastId: number
  /** Subjects that have filled their tables. */
  filled: readonly string[]
}

interface FactTable {
  get<K extends keyof Facts>(name: K): Readonly<Facts[K]>
  put<K extends keyof Facts>(name: K, value: Facts[K]): void
}

/** Everything the cloud remembers. Each subject adds its tables beside its code. */
export class World extends Store {
  readonly facts = this.table('facts') as unknown as FactTable
}

export type TableName = { [K in keyof World]: World[K] extends Table<any, any> ? K : never }[keyof World]

// Below live the accounts that speak for the app, and people of the first days have numbers of their own.
export const FIRST_NEW_ID = 20_000

export function newId({ facts }: World): number {
  const id = facts.get('lastId') + 1
  facts.put('lastId', id)
  return id
}
