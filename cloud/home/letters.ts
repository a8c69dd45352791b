import { languageOf } from '../messages/answersTo'
import { isBlockBetween } from '../people/followAndBlock'
import { isVip, type Person } from '../people/people'
import { voiceSeconds } from '../people/recordedVoices'
import { nextNews } from '../residents/news'
import { isResident, residentsFor } from '../residents/residents'
import { seededRandom } from '../seededRandom'
import { shuffled } from '../shuffled'
import type { Table } from '../store/Table'
import { askedLanguage } from '../texts'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { LETTERS, SPOKEN_LETTERS } from './balloonWords'

// The letters of balloons, and how many of them people can read and send in a day.

/** The letter of a balloon. */
interface Letter {
  by: number
  text: string
  /** The address of a spoken letter; empty for a written one. */
  audio: string
  seconds: number
}

/** How many letters somebody has read, sent and answered on one day, and how many answers they got (`heard`). */
interface Day {
  picked: number
  sent: number
  answered: number
  heard: number
}

declare module '../World' {
  interface Facts {
    /** The letters that residents have written since the world began, the newest last. */
    newLetters: readonly number[]
  }
  interface World {
    /** The letters of all balloons. */
    balloonLetters: Table<Letter>
    /** Who has got which letter: nobody gets one twice. */
    balloonReaders: Table<true, [person: number, letter: number]>
    balloonDays: Table<Day, [person: number, day: number]>
  }
}

// Low limits, so that they are easy to reach when trying the app. Members may do more.
const A_DAY = { picked: 15, sent: 5, answered: 10 }
const FOR_MEMBERS = 3
const PRICE = 10

export const todayOf = (world: World, person: number): Readonly<Day> =>
  world.balloonDays.get([person, dayOf()]) ?? { picked: 0, sent: 0, answered: 0, heard: 0 }

export function addToToday(world: World, person: number, what: keyof Day) {
  const day = todayOf(world, person)
  world.balloonDays.put([person, dayOf()], { ...day, [what]: day[what] + 1 })
}

export const isUnderDailyLimit = (world: World, me: Readonly<Person>, what: keyof typeof A_DAY) =>
  todayOf(world, me.id)[what] < A_DAY[what] * (isVip(me) ? FOR_MEMBERS : 1)

/** The first balloon of a day is free. */
export const priceOfNext = (world: World, me: Readonly<Person>) => (todayOf(world, me.id).sent === 0 ? 0 : PRICE)

/** Whether somebody can read a letter of `author`, and answer it: neither has blocked the other, and the author is still here. */
export const canAnswer = (world: World, me: number, author: number) =>
  world.people.get(author)?.destroyedAt === null && !isBlockBetween(world, me, author)

/** So many of the newest letters can be met, and as many of the first ones: those of residents. */
const IN_THE_SKY = 300

/**
 * A letter that this person has not read: the newest one of a real person in their language, or else any of a
 * resident's, who write in all. Letters in other languages come last. `isSpokenFirst` prefers a spoken one of a resident.
 */
export function letterFor(
  world: World,
  { id: me }: Readonly<Person>,
  isSpokenFirst = false,
  language: string = askedLanguage(),
): number | null {
  const { balloonLetters, balloonReaders } = world
  const ofResidents = new Map<number, Readonly<Letter>>()
  const foreign: number[] = []
  for (const isReversed of [true, false]) {
    for (const [id, letter] of balloonLetters.walk({ isReversed, limit: IN_THE_SKY })) {
      const { by } = letter
      if (by === me || balloonReaders.has([me, id]) || !canAnswer(world, me, by)) continue
      if (isResident(world, by)) ofResidents.set(id, letter)
      else if (isReversed && languageOf(letter.text, language) === language) return id
      else if (isReversed) foreign.push(id)
    }
  }
  const unread = [...ofResidents]
  const spoken = isSpokenFirst && unread.find(([, { audio }]) => audio)
  const any = spoken || unread[Math.floor(Math.random() * unread.length)]
  return any?.[0] ?? foreign[0] ?? null
}

/** So many new letters of residents are kept: the oldest drifts away when one more is written. */
const MOST_NEW_LETTERS = 60

/** A resident writes a letter for somebody who has read all others. */
export function writeLetter(world: World, reader: Readonly<Person>): number | null {
  const by = residentsFor(world, reader)[0]
  if (!by) return null
  const before = world.facts.get('newLetters') ?? []
  const id = newId(world)
  world.balloonLetters.put(id, { by, text: nextNews(world), audio: '', seconds: 0 })
  world.facts.put('newLetters', [...before, id].slice(-MOST_NEW_LETTERS))
  for (const old of before.slice(0, -MOST_NEW_LETTERS + 1)) world.balloonLetters.remove(old)
  return id
}

export function seedLetters(world: World) {
  const random = seededRandom('balloons')
  const writers = residentsFor(world, { id: 0 }, random)
  for (const [at, text] of shuffled([...LETTERS, ...SPOKEN_LETTERS], random).entries()) {
    const voice = SPOKEN_LETTERS.includes(text) ? `balloon-${at}` : ''
    world.balloonLetters.put(newId(world), {
      by: writers[at % writers.length]!,
      text,
      audio: voice && `cloud:/voices/${voice}.wav`,
      seconds: voice ? voiceSeconds(voice) : 0,
    })
  }
}
