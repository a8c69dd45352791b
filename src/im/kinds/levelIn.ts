import type { ImMessage } from '../../models/im'
import { dataOf } from './dataOf'

const LEVEL_TIP = 2

/** The new intimacy level of two people, if the message tells one. */
export function levelIn(message: ImMessage): number | null {
  const news = dataOf('intimacy_Level_upgrade', message)
  if (news) return news.intimacyLevel
  const tip = dataOf('system_tip', message)
  const level = tip?.type === LEVEL_TIP ? tip.extra.intimacy_level : null
  return typeof level === 'number' ? level : null
}
