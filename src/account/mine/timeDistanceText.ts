import { dateOf } from '../../core/formatEpochMillis'
import { minuteNow } from '../../core/minuteClock'
import { tr } from '../../core/translations'

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** How far a time is from now, in its largest whole unit; empty within a second, and for what is no time. */
export function timeDistanceText(time: number, now = minuteNow()): string {
  if (!dateOf(time)) return ''
  const distance = Math.abs(time - now)
  if (distance >= DAY) return Math.floor(distance / DAY) + tr('天')
  if (distance >= HOUR) return Math.floor(distance / HOUR) + tr('小时')
  if (distance >= MINUTE) return Math.floor(distance / MINUTE) + tr('分钟')
  return distance >= SECOND ? Math.floor(distance / SECOND) + tr('秒') : ''
}
