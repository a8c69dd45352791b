/** Smaller differences come from a slow line. */
const TOLERANCE_MS = 10_000

let aheadMs = 0

/**
 * The time by the server's clock, for whatever is compared with a time that the server gave: phones may be wrong by
 * minutes or days. Until the message service has told its time, it is the device's.
 */
export const serverNow = () => Date.now() + aheadMs

/** Call with the server's time as soon as it arrives. */
export function setServerTime(time: number) {
  const ahead = time - Date.now()
  if (Math.abs(ahead - aheadMs) > TOLERANCE_MS) aheadMs = Math.abs(ahead) > TOLERANCE_MS ? ahead : 0
}
