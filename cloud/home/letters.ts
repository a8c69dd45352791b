import { isVip, type Person } from '../people/people'
import { isBlockBetween } from '../people/relations'
import { voiceSeconds } from '../people/voices'
import { companyFor, isResident } from '../residents/company'
import { seededRandom } from '../seededRandom'
import type { Table } from '../store/Table'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { LETTERS } from './balloonWords'

interface Letter {
  by: number
  text: string
  /** Empty where it was written. */
  audio: string
  seconds: number
}

/** What somebody did in the sky on one day, and how many have answered them. */
interface Day {
  picked: number
  sent: number
  answered: number
  heard: number
}

declare module '../World' {
  interface World {
    /** What hangs from the balloons. */
    balloonLetters: Table<Letter>
    /** Who was given which of them: each comes once. */
    balloonReaders: Table<true, [person: number, letter: number]>
    balloonDays: Table<Day, [person: number, day: number]>
  }
}

// Low enough to try. Members may do more.
const A_DAY = { picked: 15, sent: 5, answered: 10 }
const FOR_MEMBERS = 3
const PRICE = 10

export const dayIn = (world: World, person: number): Readonly<Day> =>
  world.balloonDays.get([person, dayOf()]) ?? { picked: 0, sent: 0, answered: 0, heard: 0 }

export function countInDay(world: World, person: number, what: keyof Day) {
  const day = dayIn(world, person)
  world.balloonDays.put([person, dayOf()], { ...day, [what]: day[what] + 1 })
}

/** Whether the day has room for one more. */
export const mayStill = (world: World, me: Readonly<Person>, what: keyof typeof A_DAY) =>
  dayIn(world, me.id)[what] < A_DAY[what] * (isVip(me) ? FOR_MEMBERS : 1)

/** The first balloon of a day is free. */
export const priceOfNext = (world: World, me: Readonly<Person>) => (dayIn(world, me.id).sent === 0 ? 0 : PRICE)

/**
 * A letter that this person has not read. Those of real people come first, the newest of them before the others; then
 * those that speak, for who has never heard one.
 */
export function letterFor(world: World, { id: me }: Readonly<Person>, isSpokenFirst = false): number | null {
  const unread = world.balloonLetters
    .entries({ isReversed: true, fits: ({ by }) => by !== me && !isBlockBetween(world, me, by) })
    .filter(([id]) => !world.balloonReaders.has([me, id]))
  const real = unread.find(([, { by }]) => !isResident(world, by))
  const spoken = isSpokenFirst && unread.find(([, { audio }]) => audio)
  const any = spoken || unread[Math.floor(Math.random() * unread.length)]
  return (real ?? any)?.[0] ?? null
}

export function seedLetters(world: World) {
  const writers = companyFor(world, { id: 0 }, seededRandom('balloons'))
  for (const [at, [text, isSpoken]] of LETTERS.entries()) {
    const id = newId(world)
    const voice = isSpoken ? `balloon-${at}` : ''
    world.balloonLetters.put(id, {
      by: writers[at % writers.length]!,
      text,
      audio: voice && `cloud:/voices/${voice}.wav`,
      seconds: voice ? voiceSeconds(voice) : 0,
    })
  }
}
