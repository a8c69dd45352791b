import { formatEpochMillis } from '../../core/formatEpochMillis'

/** What a timeline tells of when something was. Times are in seconds. */
export interface MomentDate {
  time: string
  /** Only where a new day begins. */
  day?: string
  month?: string
  /** Only where it is another than this one. */
  year?: string
}

/** `above` is when the one above it was, if there is one. */
export function momentDateParts(at: number, above?: number): MomentDate {
  const format = (pattern: string, seconds = at) => formatEpochMillis(seconds * 1000, pattern)
  const time = format('HH:mm')
  if (above !== undefined && format('yyyyMMdd', above) === format('yyyyMMdd')) return { time }
  const year = format('yyyy')
  const isThisYear = year === String(new Date().getFullYear())
  return { time, day: format('dd'), month: format('MM'), ...(!isThisYear && { year }) }
}
