import { tr } from '../core/translations'
import { serverNow } from '../platform/serverClock'
import { showToast } from '../ui/toast'
import { showDatePickerSheet } from './showDatePickerSheet'

const ADULT_YEARS = 18

/** By calendar years, as the server counts. */
export const isAdult = (birthday: Date) => new Date(serverNow()).getFullYear() >= birthday.getFullYear() + ADULT_YEARS

/** Asks for a birthday. Resolves to undefined if none was picked, or that of a minor. */
export async function askBirthday(initial: Date): Promise<Date | undefined> {
  const picked = await showDatePickerSheet({ initial, earliest: new Date(1900, 0, 1), latest: new Date(serverNow()) })
  if (!picked || isAdult(picked)) return picked
  showToast(tr('根据相关法规，仅限18岁以上用户使用'))
  return undefined
}
