import { seededRandom } from '../seededRandom'
import { DAY_MS } from '../time'
import type { Moment } from './records'

const SIZE = 20
/** So much luck is worth a day. */
const LUCK_DAYS = 12

/**
 * Moments in an order of their own: new ones and lucky ones first. It is another one each time, and holds while one
 * scrolls: the cursor carries its seed, and where the last page ended.
 */
export function recommend(lastId: string | undefined, moments: readonly Moment[]) {
  const [seed, last] = (lastId ?? '').split('_').map(Number)
  const begun = seed || Date.now()
  const items = moments
    .filter(({ at }) => at <= begun)
    .map((moment) => ({ moment, place: placeOf(moment, begun) }))
    .filter(({ place }) => last === undefined || place > last)
    .sort((one, other) => one.place - other.place)
    .slice(0, SIZE)
  return { items: items.map(({ moment }) => moment), lastId: items.length > 0 ? `${begun}_${items.at(-1)!.place}` : '' }
}

// Its end is the moment's own number: no two stand in one place.
const placeOf = ({ id, at }: Moment, begun: number) => {
  const age = (begun - at) / DAY_MS
  const luck = seededRandom(`${begun} ${id}`)() * LUCK_DAYS
  return Math.round((age - luck + LUCK_DAYS) * 1000) * 1e7 + id
}
