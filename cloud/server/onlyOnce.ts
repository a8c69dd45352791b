import type { Table } from '../store/Table'
import type { World } from '../World'
import type { CloudModule } from './http'

declare module '../World' {
  interface World {
    /** The answers that people got, by the hour and the signature of the request. */
    keptAnswers: Table<string, [hour: number, person: number, sign: string]>
  }
}

const HOUR_MS = 3600_000
/** More than the one that each request adds, so that old answers run out. */
const FORGOTTEN_AT_ONCE = 3

/**
 * Runs a request once. When the answer was lost, the app sends it again with the same signature, and gets the first
 * answer. Answers are kept for an hour at least.
 */
export function onlyOnce(world: World, person: number, sign: string, run: () => string): string {
  const { keptAnswers } = world
  const hour = Math.floor(Date.now() / HOUR_MS)
  // The next hour counts too: the clock may have been set back meanwhile.
  const hours = [hour, hour - 1, hour + 1]
  const earlier = hours.map((one) => keptAnswers.get([one, person, sign])).find((text) => text !== undefined)
  if (earlier !== undefined) return earlier
  const text = run()
  keptAnswers.put([hour, person, sign], text)
  for (const old of keptAnswers.keys({ to: [hour - 1, 0, ''], limit: FORGOTTEN_AT_ONCE })) keptAnswers.remove(old)
  return text
}

export const keptAnswers: CloudModule = { tables: ['keptAnswers'] }
