import { minuteNow } from '../../core/minuteClock'

const DAY_MS = 24 * 3600_000

/** Whole days between two times in milliseconds; 0 without a start. */
export const wholeDays = (start: number, end = minuteNow()) =>
  start ? Math.max(0, Math.floor((end - start) / DAY_MS)) : 0
