import { today } from '../platform/serverClock'
import { formatEpochMillis } from './formatEpochMillis'

const PATTERN = 'yyyy-MM-dd'

/** This day by the phone's clock, as it is stored for what comes so many times a day. */
export const dayText = () => formatEpochMillis(today(), PATTERN)

/** The Monday of this week. */
export function mondayText(): string {
  const day = new Date(today())
  return formatEpochMillis(day.setDate(day.getDate() - ((day.getDay() + 6) % 7)), PATTERN)
}
