/*
 * Turns a timestamp into a short text, trying the narrowest wording first and falling back to a
 * date. It reads `minuteNow`, so an effect that calls it runs again as time passes.
 */
import { formatEpochMillis } from './formatEpochMillis'
import { minuteNow } from './minuteClock'
import { tr } from './translations'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_HOURS = 24

/** How long ago something was: "5 minutes ago". "Yesterday" is said only within the same month. */
export function formatRelativeTime(ms: number): string {
  const [time, now] = [new Date(ms), new Date(minuteNow())]
  const passed = now.getTime() - ms
  // Times ahead of the clock give a negative difference and land here too.
  if (passed < MINUTE_MS) return tr('刚刚')
  if (passed < HOUR_MS) return Math.floor(passed / MINUTE_MS) + tr('分钟前')
  const hours = Math.floor(passed / HOUR_MS)
  const isThisYear = time.getFullYear() === now.getFullYear()
  // Counts calendar days, not spans of 24 hours: 23:00 seen at 15:00 the next day is 1. In another
  // month it is null, which skips the three cases below.
  const daysBack = isThisYear && time.getMonth() === now.getMonth() ? now.getDate() - time.getDate() : null
  if (daysBack === 0) return hours + tr('小时前')
  if (daysBack === 1) return `${tr('昨天')} ${formatEpochMillis(ms, 'HH:mm')}`
  if (daysBack === 2) return `${tr('前天')} ${formatEpochMillis(ms, 'HH:mm')}`
  if (hours >= 3 * DAY_HOURS && hours < 6 * DAY_HOURS) return Math.floor(hours / DAY_HOURS) + tr('天前')
  return formatEpochMillis(ms, isThisYear ? 'MM-dd HH:mm' : 'yyyy-MM-dd HH:mm')
}
