import { seededRandom } from '../seededRandom'
import { DAY_MS } from '../time'
import type { Moment } from './records'

/** How many days newer a moment can look by luck. */
const LUCK_DAYS = 12

/**
 * A page of recommended moments: new ones and lucky ones first. The order differs each time, and stays while one
 * scrolls: the cursor holds its seed, and where the last page ended.
 */
export function recommend(lastId: string | undefined, moments: readonly Moment[], size: number) {
  const [seed, last] = (lastId ?? '').split('_').map(Number)
  const begun = seed || Date.now()
  const items = moments
    .filter(({ at }) => at <= begun)
    .map((moment) => ({ moment, place: placeOf(moment, begun) }))
    .filter(({ place }) => last === undefined || place > last)
    .sort((one, other) => one.place - other.place)
    .slice(0, size)
  return { items: items.map(({ moment }) => moment), lastId: items.length > 0 ? `${begun}_${items.at(-1)!.place}` : '' }
}

// Ends with the moment's id: so no two have the same place.
const placeOf = ({ id, at }: Moment, begun: number) => {
  const age = (begun - at) / DAY_MS
  const luck = seededRandom(`${begun} ${id}`)() * LUCK_DAYS
  return Math.round((age - luck + LUCK_DAYS) * 1000) * 1e7 + id
}
