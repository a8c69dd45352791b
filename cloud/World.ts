import { Store } from './store/Store'
import type { Table } from './store/Table'

/** Single values, each kept under its name. */
export interface Facts {
  /** The highest id so far: no two records have the same. */
  lastId: number
  /** Modules that have filled their tables. */
  filled: readonly string[]
}

interface FactTable {
  get<K extends keyof Facts>(name: K): Readonly<Facts[K]>
  put<K extends keyof Facts>(name: K, value: Facts[K]): void
}

/** Everything the cloud remembers. Each module adds its tables beside its code. */
export class World extends Store {
  readonly facts = this.table('facts') as unknown as FactTable
}

export type TableName = { [K in keyof World]: World[K] extends Table<any, any> ? K : never }[keyof World]
export type RecordOf<Name extends TableName> = World[Name] extends Table<infer V, any> ? V : never

/** Tables that lie in saved worlds under another name. */
export const SAVED_AS: { readonly [Name in TableName]?: string } = {
  feedback: 'letters',
  commentsUnder: 'below',
  messageLogs: 'lists',
  keptAnswers: 'answers',
}

/** Smaller ids belong to the app's own accounts and to the people who are seeded. */
export const FIRST_NEW_ID = 20_000

export function newId({ facts }: World): number {
  const id = facts.get('lastId') + 1
  facts.put('lastId', id)
  return id
}
