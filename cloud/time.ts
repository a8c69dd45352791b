export const DAY_MS = 24 * 3600_000

export const daysAgo = (days: number) => Date.now() - days * DAY_MS

/** The number of a calendar day, by this machine's clock: days count from 1970 on. */
export function dayOf(time = Date.now()): number {
  return Math.floor((time - new Date(time).getTimezoneOffset() * 60_000) / DAY_MS)
}

/** The number of this week. Weeks begin on Monday, and day 0 was a Thursday. */
export const weekNow = () => Math.floor((dayOf() + 3) / 7)
