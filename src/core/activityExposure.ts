import { trackEvent } from './tracking'

const shown = new Set<string>()

/** Counts an activity's banner the first time it is seen in a place, not each time it scrolls by. */
export function trackActivityEntryShownOnce(place: string, name: string, properties: Readonly<Record<string, string>>) {
  const key = `${place}:${name}`
  if (shown.has(key)) return
  shown.add(key)
  trackEvent('ev_act_entry', properties)
}

/** Call when the place closes: its banners count again the next time. */
export function resetActivityExposure(place: string) {
  for (const key of shown) if (key.startsWith(`${place}:`)) shown.delete(key)
}
