import { serverNow } from '../platform/serverClock'
import { birthDateOf } from './birthDateOf'

/** By calendar years alone, as the server counts; null where the birthday is unknown or impossible. */
export function calculateAge(birthday: number): number | null {
  const born = birthDateOf(birthday)
  return born && new Date(serverNow()).getFullYear() - born.getFullYear()
}
