import { seededRandom } from '../seededRandom'
import { DAY_MS } from '../time'
import type { World } from '../World'
import type { Moment } from './records'

/** How many days newer a moment can look by luck. */
const LUCK_DAYS = 12

/**
 * A page of recommended moments: new ones and lucky ones first. The order differs each time, and stays while one
 * scrolls: the cursor holds its seed, and where the last page ended.
 */
export function recommendMoments(
  lastId: string | undefined,
  { moments }: World,
  { isShown, size }: { isShown: (moment: Readonly<Moment>) => boolean; size: number },
) {
  const [seed, last] = (lastId ?? '').split('_').map(Number)
  const begun = seed || Date.now()
  /** The best so far, in order. */
  const items: { moment: Readonly<Moment>; place: number }[] = []
  for (const [, moment] of moments.walk({ isReversed: true })) {
    // Luck can't bring older ones before those that are found.
    if (items.length === size && placeFor(begun - moment.at, LUCK_DAYS) > items.at(-1)!.place) break
    const place = placeFor(begun - moment.at, seededRandom(`${begun} ${moment.id}`)() * LUCK_DAYS) + moment.id
    const isPast = last !== undefined && place <= last
    const next = items.findLastIndex((other) => other.place < place) + 1
    if (next === size || isPast || moment.at > begun || !isShown(moment)) continue
    items.splice(next, 0, { moment, place })
    if (items.length > size) items.pop()
  }
  return { items: items.map(({ moment }) => moment), lastId: items.length > 0 ? `${begun}_${items.at(-1)!.place}` : '' }
}

// The moment's id is added to it: so no two have the same place.
const placeFor = (age: number, luck: number) => Math.round((age / DAY_MS - luck + LUCK_DAYS) * 1000) * 1e7
