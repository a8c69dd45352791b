const QUICK_MS = 300

let lastTap = Number.NEGATIVE_INFINITY

/** Whoever taps twice so quickly means it once. Asked for each tap that spends something; the next one counts again. */
export function isSecondTap({ timeStamp }: Event): boolean {
  const isSecond = timeStamp - lastTap < QUICK_MS
  if (!isSecond) lastTap = timeStamp
  return isSecond
}
