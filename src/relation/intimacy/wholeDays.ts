const DAY_MS = 24 * 3600_000

/** Days that have passed whole, between two times in milliseconds; none where it has not begun. */
export const wholeDays = (start: number, end = Date.now()) =>
  start ? Math.max(0, Math.floor((end - start) / DAY_MS)) : 0
