import { dayOfBirth } from '../../src/models/dayOfBirth'
import { MineInfoModel, MineVipModel } from '../../src/models/session'
import { UserInfoModel } from '../../src/models/user'
import { type CloudModule, isName } from '../server/http'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'
import { isOfficial, isSender } from './isOfficial'
import { peopleCommands } from './peopleCommands'
import { seededPeople } from './seededPeople'

// Everybody who has an account, and all that is known of them.

/** What somebody signs in with: a phone number, or the id that WeChat knows them by. */
export type Account = readonly [kind: 'phone' | 'weChat', id: string]

export interface Person {
  id: number
  /** Without country code; empty for who signed up without one. */
  phone: string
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
  medalIds: readonly number[]
  tags: readonly number[]
  album: readonly { id: number; url: string }[]
  vipUntil: number
  /** The membership renews itself when it ends. */
  renewsVip?: boolean
  /** With real money, for anything. */
  hasPaid: boolean
  /** The order with which they took the offer for a first top-up. */
  firstOrder?: string
  isAnchor: boolean
  isRegistered: boolean
  isRealNameKnown: boolean
  /** Digest of the four digits that lock the app for a child; empty while it is open. */
  teenLock: string
  hasGraded: boolean
  isOnline: boolean
  /** The app is in the background. */
  isAway: boolean
  bannedUntil: number | null
  destroyedAt: number | null
}

declare module '../World' {
  interface World {
    people: Table<Person>
    /** The person who signs in with an account. */
    accounts: Table<number, Account>
  }
}

/** Smaller ids are the app's own accounts, such as customer service: nobody meets them. */
export const FIRST_PERSON_ID = 3001

/** For how long a deleted account can be brought back. */
export const KEPT_MS = 30 * 24 * 3600 * 1000

/** Counts calendar years alone, as the app does. */
export const ageOf = (birthday: number) => new Date().getFullYear() - dayOfBirth(birthday).getFullYear()
export const isAdult = (birthday: number) => ageOf(birthday) >= 18

export const isNickname = (name: string) => isName(name, 20) && !isOfficial(name) && !isSender(name)

const FIRST_PUBLIC_ID = 80_000_000
export const publicIdOf = (person: Readonly<Person>) => String(FIRST_PUBLIC_ID + person.id)

export function personByPublicId({ people }: World, publicId: string): Readonly<Person> | undefined {
  const person = people.get(Number(publicId) - FIRST_PUBLIC_ID)
  return person && publicIdOf(person) === publicId ? person : undefined
}

export const blankPerson: Readonly<Omit<Person, 'id'>> = {
  phone: '',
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
  hasPaid: false,
  isAnchor: false,
  isRegistered: false,
  isRealNameKnown: false,
  teenLock: '',
  hasGraded: false,
  isOnline: false,
  isAway: false,
  bannedUntil: null,
  destroyedAt: null,
}

export function addPerson(world: World, known: Partial<Person>, account?: Account): Readonly<Person> {
  const person = { id: known.id ?? newId(world), ...blankPerson, ...known }
  world.people.put(person.id, person)
  if (person.phone) linkAccount(world, person.id, ['phone', person.phone])
  if (account) linkAccount(world, person.id, account)
  return world.people.get(person.id)!
}

/** Lets a person sign in with this account. */
export function linkAccount(world: World, id: number, account: Account) {
  world.accounts.put(account, id)
  if (account[0] === 'phone') world.people.change(id, { phone: account[1] })
}

/** Whose account it is. A deleted person is still found for a month: they can change their mind. */
export function findByAccount(world: World, account: Account): Readonly<Person> | undefined {
  const person = world.people.get(world.accounts.get(account) ?? 0)
  return person && (person.destroyedAt === null || Date.now() - person.destroyedAt <= KEPT_MS) ? person : undefined
}

export const isVip = (person: Readonly<Person>) => (person.vipUntil > Date.now() ? 1 : 0)

/** What is undefined here and below depends on who asks, or on where the person is now. */
const looksOf = (person: Readonly<Person>) => ({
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
  status: undefined,
  roomId: undefined,
})

/** A person as others see them. */
export const userInfoOf = (person: Readonly<Person>): UserInfoModel =>
  UserInfoModel.whole({
    ...looksOf(person),
    isAnchor: person.isAnchor ? 1 : 0,
    isVip: isVip(person),
    isOnline: person.isOnline,
    roomInfo: undefined,
    soundCard: undefined,
    isFollowing: undefined,
    isBlack: undefined,
    isFriend: undefined,
    recordId: undefined,
  })

/** A person as they see themselves. */
export const mineInfoOf = (person: Readonly<Person>): MineInfoModel =>
  MineInfoModel.whole({
    ...looksOf(person),
    exp: person.exp,
    vip: person.vipUntil
      ? MineVipModel.whole({
          isVip: isVip(person),
          expireTimestamp: person.vipUntil,
          isContSub: person.renewsVip ? 1 : 0,
        })
      : null,
    anchorRoomId: undefined,
    followingCount: undefined,
    fansCount: undefined,
    friendCount: undefined,
  })

export const people: CloudModule = {
  tables: ['people', 'accounts'],

  seed(world) {
    for (const person of seededPeople()) addPerson(world, person)
  },

  commands: peopleCommands,
}
