import { trackEvent } from './tracking'

const shown = new Set<string>()

/** Entries to activities are counted when they are first seen in a place, not each time they scroll by. */
export function trackActivityEntryShownOnce(place: string, name: string, properties: Readonly<Record<string, string>>) {
  const key = `${place}:${name}`
  if (shown.has(key)) return
  shown.add(key)
  trackEvent('ev_act_entry', properties)
}

/** The place has closed: who opens it again sees them anew. */
export function resetActivityExposure(place: string) {
  for (const key of shown) if (key.startsWith(`${place}:`)) shown.delete(key)
}
