const DAY_MS = 24 * 3600_000

/**
 * The date of a birthday, as a local one. On the wire it is midnight in the zone where it was chosen, in milliseconds,
 * and nobody tells that zone. So it is the day of the nearest midnight in Greenwich, which is right from 12 hours behind
 * to 12 hours ahead; and whoever reads it where it was chosen finds the very day.
 */
export function dayOfBirth(birthday: number): Date {
  const here = new Date(birthday)
  if (here.getHours() === 0 && here.getMinutes() === 0) return here
  const there = new Date(Math.round(birthday / DAY_MS) * DAY_MS)
  return new Date(there.getUTCFullYear(), there.getUTCMonth(), there.getUTCDate())
}
