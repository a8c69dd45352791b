/**
 * The time by the server's clock, for whatever is compared with a time that the server gave: phones may be wrong by
 * minutes or days. Until the message service has told its time, it is the device's.
 */
export function serverNow(): number {
  if (Math.abs(beginning() - knownBeginning) > TOLERANCE_MS) {
    knownBeginning = beginning()
    telling = Promise.allSettled([...asking].map((ask) => ask()))
  }
  return Date.now() + aheadMs
}

/** Smaller differences come from a slow connection. */
const TOLERANCE_MS = 10_000

let aheadMs = 0
const asking = new Set<() => unknown>()
/** Settles once the server has told its time, or can't. */
let telling: Promise<unknown> = Promise.resolve()
const listeners = new Set<() => void>()

/** When this page began, by the phone's clock: another time after that clock was corrected, or the phone has slept. */
const beginning = () => Date.now() - performance.now()
let knownBeginning = beginning()

/**
 * Wait for it before something is given up as too old: after the phone's clock was corrected, `serverNow()` is wrong
 * until the server has told its time.
 */
export async function untilTimeIsSure(): Promise<void> {
  serverNow()
  await telling
}

/** Call with the server's time as soon as it arrives. */
export function setServerTime(time: number) {
  const ahead = time - Date.now()
  if (Math.abs(ahead - aheadMs) <= TOLERANCE_MS) return
  aheadMs = Math.abs(ahead) > TOLERANCE_MS ? ahead : 0
  for (const listener of listeners) listener()
}

const addTo = <Run>(all: Set<Run>, run: Run) => {
  all.add(run)
  return () => void all.delete(run)
}
/** Runs `ask` when the phone's clock may have been corrected: the server has to tell its time again. */
export const onClockDoubt = (ask: () => unknown) => addTo(asking, ask)
/** Runs when `serverNow()` has jumped. */
export const onServerTimeChange = (listener: () => void) => addTo(listeners, listener)

/**
 * The time by the phone's own clock, for what stays on this device: the start for `passedSince`, the time of a log line.
 * How long something takes is measured with `performance.now()`.
 */
export const deviceNow = () => Date.now()

/**
 * The milliseconds since a `deviceNow()` that was kept, for pauses and for what comes now and then. A start that lies
 * ahead was written while the clock was wrong: it counts as long past, or the pause would last until then.
 */
export function passedSince(start: number | null): number {
  const passed = Date.now() - (start ?? Number.NEGATIVE_INFINITY)
  return passed < 0 ? Number.POSITIVE_INFINITY : passed
}

/** When the day of a time began, in the phone's zone. */
const dayOf = (time: number) => new Date(time).setHours(0, 0, 0, 0)

/** When this day began, by the phone's clock: for what comes once a day on this device. */
export const today = () => dayOf(Date.now())

/** Whether a `deviceNow()` that was kept is of this day. */
export const isToday = (time: number | null) => time !== null && dayOf(time) === today()
