import { writeJson } from '../models/json'

/** Sends what must arrive even when the page closes. Browsers carry 64 kB that way: more goes as any request does. */
export function sendReport(receiver: string, report: unknown) {
  const body = new Blob([writeJson(report)], { type: 'application/json' })
  if (!navigator.sendBeacon(receiver, body)) void fetch(receiver, { method: 'POST', body }).catch(() => {})
}
