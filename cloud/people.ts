import { MineInfoModel, MineVipModel } from '../src/models/session'
import { UserInfoModel } from '../src/models/user'
import type { Subject } from './http'
import { seededPeople } from './seededPeople'
import { newId, type World } from './World'

export interface Person {
  id: number
  /** Without country code; empty for who came another way. */
  phone: string
  weChatId: string
  gender: number
  nickname: string
  avatar: string
  /** In milliseconds, at local midnight. */
  birthday: number
  intro: string
  level: number
  exp: number
  diamonds: number
  frameId: number
  bubbleId: number
  medalIds: number[]
  tags: number[]
  album: { id: number; url: string }[]
  vipUntil: number
  isAnchor: boolean
  isRegistered: boolean
  isRealNameKnown: boolean
  /** Digest of the four digits that lock the app for a child; empty while it is open. */
  teenLock: string
  hasGraded: boolean
  isOnline: boolean
  /** Looks at something else for a while. */
  isAway: boolean
  bannedUntil: number | null
  destroyedAt: number | null
}

declare module './World' {
  interface World {
    people: Record<number, Person>
  }
}

/** By calendar years alone, as the app counts. */
export const isAdult = (birthday: number) => new Date().getFullYear() - new Date(birthday).getFullYear() >= 18

export const publicIdOf = (person: Person) => String(80_000_000 + person.id)

const stranger = (): Omit<Person, 'id'> => ({
  phone: '',
  weChatId: '',
  gender: 0,
  nickname: '',
  avatar: '',
  birthday: 0,
  intro: '',
  level: 1,
  exp: 0,
  diamonds: 0,
  frameId: 0,
  bubbleId: 0,
  medalIds: [],
  tags: [],
  album: [],
  vipUntil: 0,
  isAnchor: false,
  isRegistered: false,
  isRealNameKnown: false,
  teenLock: '',
  hasGraded: false,
  isOnline: false,
  isAway: false,
  bannedUntil: null,
  destroyedAt: null,
})

export function addPerson(world: World, known: Partial<Person>): Person {
  const person: Person = { id: known.id ?? newId(world), ...stranger(), ...known }
  world.people[person.id] = person
  return person
}

/** People as an older version saved them, with all that belongs to a person now. */
export const completePeople = (people: Record<number, Person>): Record<number, Person> =>
  Object.fromEntries(Object.values(people).map((person) => [person.id, { ...stranger(), ...person }]))

const isVip = (person: Person) => (person.vipUntil > Date.now() ? 1 : 0)

const looksOf = (person: Person) => ({
  userId: person.id,
  publicId: publicIdOf(person),
  gender: person.gender,
  birthday: person.birthday,
  nickname: person.nickname,
  avatar: person.avatar,
  shortIntro: person.intro,
  avatarFrameId: person.frameId,
  chatBubbleId: person.bubbleId,
  medalIds: person.medalIds,
  level: person.level,
  tags: person.tags,
})

/** A person as others see them. */
export const userInfoOf = (person: Person): UserInfoModel =>
  UserInfoModel.of({
    ...looksOf(person),
    isAnchor: person.isAnchor ? 1 : 0,
    isVip: isVip(person),
    isOnline: person.isOnline,
  })

/** A person as they see themselves. */
export const mineInfoOf = (person: Person): MineInfoModel =>
  MineInfoModel.of({
    ...looksOf(person),
    exp: person.exp,
    vip: person.vipUntil ? MineVipModel.of({ isVip: isVip(person), expireTimestamp: person.vipUntil }) : null,
  })

export const people: Subject = {
  seed(world) {
    world.people = {}
    for (const person of seededPeople()) addPerson(world, person)
  },
}
