import type { Emblem } from '../pictures/emblems'
import { photosOf } from '../pictures/photos'
import { inChinese } from '../spoken'
import { trForAll } from '../texts'
import { daysAgo } from '../time'
import { faceOf } from './faces'
import type { Person } from './people'
import { BANNED_NAME, CHILD_NAME, NUISANCE_SHORT_INTRO, NUISANCES, RESIDENTS } from './residentWords'

/** Everybody whom a new world begins with. */
export const seededPeople = () =>
  [...residents(), ...nuisances(), ...others()].map((person) => ({ isRegistered: true, ...person }))

/** Phone numbers to sign in with, printed by `npm start`. */
export const numbersToTry = {
  livedIn: '13800000001',
  newcomer: '13800000002',
  banned: '13800000003',
  child: '13800000004',
  partner: '13800000005',
}

/** The digest (MD5) of 1234, as a child lock stores it. */
export const LOCK_1234 = '81dc9bdb52d04dc20036dbd8313ed055'

const FIRST_ID = 10_001
/** The account of `numbersToTry.livedIn`: with friends, chats and gifts from the start. */
export const livedInId = FIRST_ID
export const partnerId = FIRST_ID + 1

export const residentIds = RESIDENTS.map((_, at) => FIRST_ID + at)
/** Where a resident lives, and what they do. */
export const residentFacts = (id: number) => RESIDENTS[id - FIRST_ID]!

const midnight = (year: number, month: number, day: number) => new Date(year, month, day).getTime()

const residents = () =>
  RESIDENTS.map(
    ({ name, gender, born, shortIntro, level, interests }, at): Partial<Person> => ({
      id: residentIds[at],
      nickname: name,
      gender,
      intro: shortIntro,
      level,
      tags: interests,
      exp: level * 120,
      avatar: faceOf(gender, inChinese(name)),
      album: photosOf(inChinese(name), at === 0 ? 6 : at % 6).map((url, photo) => ({ id: 1 + at * 10 + photo, url })),
      birthday: midnight(born, (at * 5) % 12, 3 + at),
      frameId: at % 3 === 0 ? 1 + (at % 5) : 0,
      bubbleId: at % 4 === 0 ? 1 + (at % 3) : 0,
      medalIds: [1, 2, 3, 4].filter((medal) => (at + medal) % 4 === 0 || level > 10 * medal + 10),
      vipUntil: at % 4 === 0 ? daysAgo(-365) : 0,
      isAnchor: at % 5 === 1,
      isOnline: at % 3 !== 2,
      isRealNameKnown: level > 30,
      diamonds: 100 * level,
      // Whoever tries the app as the first resident is not asked for a rating at each visit.
      hasGraded: at === 0,
      phone: at === 0 ? numbersToTry.livedIn : at === 1 ? numbersToTry.partner : '',
    }),
  )

// They write to everybody, and end on people's blacklists.
export const nuisanceIds = NUISANCES.map((_, at) => FIRST_ID + 100 + at)

const nuisances = () =>
  NUISANCES.map(
    (nickname, at): Partial<Person> => ({
      id: nuisanceIds[at],
      nickname,
      gender: 1 + (at % 2),
      avatar: faceOf(1 + (at % 2), inChinese(nickname)),
      birthday: midnight(1980 + (at % 15), at % 12, 1 + at),
      intro: NUISANCE_SHORT_INTRO,
    }),
  )

const tileOf = (emblem: Emblem) => `cloud:/pictures/tile/${emblem}.webp`

const others = (): Partial<Person>[] => [
  // The app's own accounts, which it knows by these ids. `isOfficial.ts` keeps their names for them.
  { id: 1, nickname: trForAll('系统通知'), avatar: tileOf('gift') },
  { id: 2, nickname: trForAll('互动通知'), avatar: tileOf('heart') },
  { id: 4, nickname: trForAll('新人推荐'), avatar: tileOf('party') },
  { id: 100, nickname: trForAll('官方客服'), avatar: tileOf('headphones'), intro: trForAll('有问题，找我们') },
  { id: FIRST_ID + 90, phone: numbersToTry.banned, nickname: BANNED_NAME, gender: 1, bannedUntil: daysAgo(-365) },
  { id: FIRST_ID + 91, phone: numbersToTry.child, nickname: CHILD_NAME, gender: 2, teenLock: LOCK_1234 },
]
