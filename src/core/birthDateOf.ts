import { dayOfBirth } from '../models/dayOfBirth'
import { serverNow } from '../platform/serverClock'

const MOST_YEARS = 150

/** A birthday in milliseconds as a date; null when it is unknown, or nobody alive can have been born then. */
export function birthDateOf(birthday: number): Date | null {
  const date = dayOfBirth(birthday)
  const years = new Date(serverNow()).getFullYear() - date.getFullYear()
  return birthday !== 0 && years >= 0 && years < MOST_YEARS ? date : null
}
