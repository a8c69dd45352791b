/*
 * Builds the people a world starts with: one for each row of TABLE, then a banned account. A row
 * holds what is written by hand; the rest is worked out from its level and its place, so moving a
 * row changes that person's birthday, album and flags. Times such as VIP and the ban are counted
 * from the moment of the call.
 */
import type { Person } from './people'

const YEAR_MS = 365 * 24 * 3600 * 1000

// Nickname, gender, year of birth, signature, level, interests.
const TABLE: [string, 1 | 2, number, string, number, number[]][] = [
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
]

const face = (seed: string) => `cloud:/faces/${encodeURIComponent(seed)}.svg`
/**
 * Months count from 0, and midnight is that of the machine's own time zone.
 */
const midnight = (year: number, month: number, day: number) => new Date(year, month, day).getTime()

/** Who lives here from the first day. The first three have numbers to sign in with. */
export function seededPeople(): Partial<Person>[] {
  // Row 3, of level 12, gets 1440 `exp`, 1200 diamonds, photos 31 to 33 and a birthday on 6 April,
  // from month 15 % 12 = 3 and day 3 + 3. Row 4 has no photos.
  const residents = TABLE.map(
    ([nickname, gender, year, intro, level, tags], at): Partial<Person> => ({
      nickname,
      gender,
      intro,
      level,
      tags,
      exp: level * 120,
      avatar: face(nickname),
      album: [1, 2, 3].slice(0, at % 4).map((photo) => ({ id: at * 10 + photo, url: face(`${nickname}${photo}`) })),
      birthday: midnight(year, (at * 5) % 12, 3 + at),
      vipUntil: at % 4 === 0 ? Date.now() + YEAR_MS : 0,
      isAnchor: at % 5 === 1,
      isOnline: at % 3 !== 2,
      diamonds: 100 * level,
      isRegistered: true,
    }),
  )
  Object.assign(residents[0]!, { phone: numbersToTry.livedIn, medalIds: [1, 2], frameId: 1, bubbleId: 1 })
  // Added last, so the rows keep their places.
  residents.push({
    phone: numbersToTry.banned,
    nickname: '被关起来的人',
    gender: 1,
    isRegistered: true,
    bannedUntil: Date.now() + YEAR_MS,
  })
  return residents
}

export const numbersToTry = { livedIn: '13800000001', newcomer: '13800000002', banned: '13800000003' }
