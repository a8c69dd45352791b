import { clamp } from '../../src/core/clamp'
import { photoAddress, photoSize } from '../pictures/photos'
import { later } from '../residents/later'
import { nextNews, nextSight } from '../residents/news'
import { isResident, residentsFor } from '../residents/residents'
import type { CloudModule } from '../server/http'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { letResidentsReact } from './residentReactions'
import { Square } from './Square'

// Residents tell something on the square from day to day.

declare module '../residents/later' {
  interface Deeds {
    tellNews: object
  }
}

declare module '../World' {
  interface Facts {
    /** The moments that residents have told since the world began, the newest last. */
    newMoments: readonly number[]
  }
}

const HOUR_MS = DAY_MS / 24
const PAUSE_MS = [5 * HOUR_MS, 11 * HOUR_MS] as const
/** Older ones go, so that a world that is kept for years does not fill the disk. */
const MOST_KEPT = 60
/** Told at once where nobody had started the cloud for days. */
const MOST_AT_ONCE = 4

const planNext = (world: World) =>
  later(world, PAUSE_MS[0] + (PAUSE_MS[1] - PAUSE_MS[0]) * Math.random(), 'tellNews', {})

/** Every other one has a photo. */
function tell(world: World, at: number) {
  const before = world.facts.get('newMoments') ?? []
  const last = world.moments.get(before.at(-1) ?? 0)
  const by = residentsFor(world, { id: 0 }).find((id) => id !== last?.by)!
  const sight = last?.pictures.length ? null : nextSight(world)
  const pictures = sight ? [{ url: photoAddress(sight.scene, String(at)), ...photoSize }] : []
  const moment = new Square(world).publish({ by, at, text: sight?.text ?? nextNews(world), pictures })
  letResidentsReact(world, moment)
  const all = [...before, moment.id]
  for (const id of all.slice(0, -MOST_KEPT)) removeUnlessAnswered(world, id)
  world.facts.put('newMoments', all.slice(-MOST_KEPT))
}

/** What somebody has said something to stays. */
function removeUnlessAnswered(world: World, id: number) {
  const moment = world.moments.get(id)
  const writers = world.commentsUnder.values({ under: [id] })
  if (moment && writers.every((by) => isResident(world, by))) new Square(world).removeMoment(moment)
}

export const newMoments: CloudModule = {
  seed: planNext,

  deeds: {
    tellNews(world) {
      const last = world.moments.get(world.facts.get('newMoments')?.at(-1) ?? 0)?.at ?? Date.now() - DAY_MS
      const missed = clamp(Math.floor((Date.now() - last) / DAY_MS), 1, MOST_AT_ONCE)
      for (let left = missed - 1; left >= 0; left--) tell(world, Date.now() - left * PAUSE_MS[0])
      planNext(world)
    },
  },
}
