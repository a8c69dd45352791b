import { formatEpochMillis } from '../../core/formatEpochMillis'
import { serverNow } from '../../platform/serverClock'

/** The date of a moment, as a timeline shows it. */
export interface MomentDate {
  time: string
  /** Only for the first moment of a day. */
  day?: string
  month?: string
  /** Only if it is not the current year. */
  year?: string
}

/** Both in seconds: the time of a moment, and of the one above it in the list. */
export function momentDateParts(at: number, above?: number): MomentDate {
  const format = (pattern: string, seconds = at) => formatEpochMillis(seconds * 1000, pattern)
  const time = format('HH:mm')
  if (above !== undefined && format('yyyyMMdd', above) === format('yyyyMMdd')) return { time }
  const year = format('yyyy')
  const isThisYear = year === String(new Date(serverNow()).getFullYear())
  return { time, day: format('dd'), month: format('MM'), ...(!isThisYear && { year }) }
}
