import { birthDateOf } from './birthDateOf'
import { type AppText, tr } from './translations'

interface Constellation {
  symbol: string
  name: AppText
}

// The sign that begins in each month, from January on, and its first day.
const SIGNS: readonly (Constellation & { firstDay: number })[] = [
  { firstDay: 20, symbol: '♒️', name: '水瓶座' },
  { firstDay: 19, symbol: '♓️', name: '双鱼座' },
  { firstDay: 21, symbol: '♈️', name: '白羊座' },
  { firstDay: 20, symbol: '♉️', name: '金牛座' },
  { firstDay: 21, symbol: '♊️', name: '双子座' },
  { firstDay: 22, symbol: '♋️', name: '巨蟹座' },
  { firstDay: 23, symbol: '♌️', name: '狮子座' },
  { firstDay: 23, symbol: '♍️', name: '处女座' },
  { firstDay: 23, symbol: '♎️', name: '天秤座' },
  { firstDay: 24, symbol: '♏️', name: '天蝎座' },
  { firstDay: 23, symbol: '♐️', name: '射手座' },
  { firstDay: 22, symbol: '♑️', name: '摩羯座' },
]

/** The sign for a birthday in milliseconds; null where the birthday is unknown or impossible. */
export function constellationOf(birthday: number): Constellation | null {
  const date = birthDateOf(birthday)
  if (!date) return null
  const month = date.getMonth()
  return SIGNS[date.getDate() >= SIGNS[month]!.firstDay ? month : (month + 11) % 12]!
}

export const constellationName = (sign: Constellation) => tr(sign.name)
