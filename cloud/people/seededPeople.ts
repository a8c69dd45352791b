import type { Emblem } from '../pictures/emblems'
import { photosOf } from '../pictures/photos'
import { trForAll } from '../texts'
import { daysAgo } from '../time'
import { faceOf } from './faces'
import type { Person } from './people'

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

// Nickname, gender, year of birth, signature, level, interests.
const RESIDENTS: [string, 1 | 2, number, string, number, number[]][] = [
  ['小满', 2, 1998, '把日子过成温柔的歌', 23, [1, 4, 7]],
  ['阿澈', 1, 1996, '深夜电台，等你来聊', 31, [2, 5]],
  ['林深见鹿', 2, 1999, '会唱歌的人，也会听', 18, [1, 3, 8]],
  ['南风知我意', 2, 1997, '今天也要开心呀', 12, [4, 6]],
  ['老猫', 1, 1990, '只玩五子棋，输了请喝奶茶', 45, [5, 9]],
  ['一颗柠檬', 2, 2001, '声音比照片好看', 9, [1, 2]],
  ['周末去爬山', 1, 1994, '找个人一起看日出', 15, [6, 10]],
  ['星野', 2, 2000, '摄影 / 手冲咖啡 / 猫', 27, [3, 7, 11]],
  ['大雄不哭', 1, 1995, '慢热，但是很能聊', 7, [2, 9]],
  ['晚安玛卡巴卡', 2, 2002, '失眠星人，欢迎哄睡', 20, [4, 8]],
  ['程一一', 1, 1993, '弹吉他的程序员', 38, [1, 5, 12]],
  ['桃子汽水', 2, 1999, '派对房常驻人口', 52, [3, 9]],
  ['北岛的风', 1, 1992, '写诗，偶尔写代码', 16, [7, 12]],
  ['糯米团子', 2, 2003, '新来的，多多关照', 2, [2, 6]],
  ['顾北', 1, 1997, '游戏搭子招募中', 29, [5, 9]],
  ['清水', 2, 1991, '听你说，不打断', 34, [8, 11]],
  ['海盐芝士', 2, 2000, '在海边长大的人不怕下雨', 14, [3, 6]],
  ['半糖', 2, 1998, '少糖去冰，多一点运气', 21, [2, 4, 11]],
  ['远山', 1, 1989, '骑行川藏线，信号时有时无', 60, [3, 6, 10]],
  ['阿柚', 2, 2001, '声控，会学十二种小动物', 11, [1, 9, 11]],
  ['夜班司机老李', 1, 1985, '凌晨三点的城市，我最熟', 41, [2, 8]],
  ['木子', 1, 1996, '把吉他弹断过两次弦', 19, [1, 7]],
  ['奶盖绿', 2, 2002, '考研中，晚上十点后出没', 5, [4, 7]],
  ['小行星B612', 1, 1999, '在找一朵玫瑰', 33, [5, 8, 12]],
]
export const residentIds = RESIDENTS.map((_, at) => FIRST_ID + at)

const midnight = (year: number, month: number, day: number) => new Date(year, month, day).getTime()

const residents = () =>
  RESIDENTS.map(
    ([nickname, gender, year, intro, level, tags], at): Partial<Person> => ({
      id: residentIds[at],
      nickname,
      gender,
      intro,
      level,
      tags,
      exp: level * 120,
      avatar: faceOf(gender, nickname),
      album: photosOf(nickname, at === 0 ? 6 : at % 6).map((url, photo) => ({ id: 1 + at * 10 + photo, url })),
      birthday: midnight(year, (at * 5) % 12, 3 + at),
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
const NUISANCES = ['热心', '神秘', '靠谱', '深夜', '超级'].flatMap((how) =>
  ['推销员', '算命师', '刷单人', '投资导师', '房产顾问'].map((trade) => how + trade),
)
export const nuisanceIds = NUISANCES.map((_, at) => FIRST_ID + 100 + at)

const nuisances = () =>
  NUISANCES.map(
    (nickname, at): Partial<Person> => ({
      id: nuisanceIds[at],
      nickname,
      gender: 1 + (at % 2),
      avatar: faceOf(1 + (at % 2), nickname),
      birthday: midnight(1980 + (at % 15), at % 12, 1 + at),
      intro: '加我，带你了解',
    }),
  )

const tileOf = (emblem: Emblem) => `cloud:/pictures/tile/${emblem}.webp`

const others = (): Partial<Person>[] => [
  // The app's own accounts, which it knows by these ids.
  { id: 1, nickname: trForAll('系统通知'), avatar: tileOf('gift') },
  { id: 2, nickname: trForAll('互动通知'), avatar: tileOf('heart') },
  { id: 4, nickname: trForAll('新人推荐'), avatar: tileOf('party') },
  { id: 100, nickname: trForAll('官方客服'), avatar: tileOf('headphones'), intro: trForAll('有问题，找我们') },
  { id: FIRST_ID + 90, phone: numbersToTry.banned, nickname: '被关起来的人', gender: 1, bannedUntil: daysAgo(-365) },
  { id: FIRST_ID + 91, phone: numbersToTry.child, nickname: '小朋友', gender: 2, teenLock: LOCK_1234 },
]

/** Everybody whom a new world begins with. */
export const seededPeople = () =>
  [...residents(), ...nuisances(), ...others()].map((person) => ({ isRegistered: true, ...person }))
