import type { Table } from '../store/Table'
import type { World } from '../World'
import type { Subject } from './http'

declare module '../World' {
  interface World {
    /** What people were answered, by the hour, and by the signature of the request. */
    answers: Table<string, [hour: number, person: number, sign: string]>
  }
}

const HOUR_MS = 3600_000
/** More than comes new, so that the old ones come to an end. */
const FORGOTTEN_AT_ONCE = 3

/**
 * Runs what a request asks for, once. When its answer was lost it comes again with the same signature, and hears what
 * it would have heard. Holds for an hour at least.
 */
export function onlyOnce(world: World, person: number, sign: string, run: () => string): string {
  const { answers } = world
  const hour = Math.floor(Date.now() / HOUR_MS)
  const known = answers.get([hour, person, sign]) ?? answers.get([hour - 1, person, sign])
  if (known !== undefined) return known
  const text = run()
  answers.put([hour, person, sign], text)
  for (const old of answers.keys({ to: [hour - 1, 0, ''], limit: FORGOTTEN_AT_ONCE })) answers.remove(old)
  return text
}

export const answers: Subject = { tables: ['answers'] }
