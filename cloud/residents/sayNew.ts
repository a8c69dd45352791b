import type { Spoken } from '../spoken'
import type { Table } from '../store/Table'
import type { World } from '../World'

declare module '../World' {
  interface World {
    /** What each person was told by residents, the newest last: nobody hears the same twice. */
    heard: Table<readonly Spoken[]>
  }
}

const MOST_KEPT = 150

/** Says one of `texts` to somebody, which they have not heard yet. If they know all, one from `others`, or the oldest. */
export function sayNew(
  world: World,
  person: number,
  random: () => number,
  texts: readonly Spoken[],
  others: readonly Spoken[] = [],
): Spoken {
  const heard = world.heard.get(person) ?? []
  const unheard = [texts, others]
    .map((all) => all.filter((text) => !heard.includes(text)))
    .find((all) => all.length > 0)
  const said = unheard
    ? unheard[Math.floor(random() * unheard.length)]!
    : [...texts].sort((one, other) => heard.lastIndexOf(one) - heard.lastIndexOf(other))[0]!
  world.heard.put(person, [...heard.filter((text) => text !== said), said].slice(-MOST_KEPT))
  return said
}
