/**
 * A time zone in which it is between noon and one o'clock now: tests that start here don't run over midnight.
 * @returns {string}
 */
export function middayZone(now = new Date()) {
  const ahead = 12 - now.getUTCHours()
  // These names count westward: five hours ahead of Greenwich is `Etc/GMT-5`.
  return `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`
}
