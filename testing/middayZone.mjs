/**
 * The name of a time zone in which it is about noon now: tests that run there don't cross midnight.
 * @returns {string}
 */
export function middayZone(now = new Date()) {
  const ahead = 12 - now.getUTCHours()
  // These names count westward: five hours ahead of Greenwich is `Etc/GMT-5`.
  return `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`
}
