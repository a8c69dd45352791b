import { residentsNow } from '../residents/later'
import { isResident } from '../residents/residents'
import type { Room } from '../rooms/Room'
import type { World } from '../World'

// Whose a free place at a game is. Residents take none that another person may want.

/** How long a place is promised to people who were asked to come, and to whoever is on the way. */
const PROMISED_MS = { asked: 600_000, coming: 30_000 }
/** Who has left sooner may come back. */
const GONE_MS = 180_000

export function promisePlace(world: World, room: Room, userId: number, why: keyof typeof PROMISED_MS) {
  const until = residentsNow(world) + PROMISED_MS[why]
  room.promisedUntil.set(userId, Math.max(until, room.promisedUntil.get(userId) ?? 0))
}

/** Whether somebody else has a promise, and is not here yet. */
export const isPlacePromised = (world: World, room: Room, userId: number) =>
  [...room.promisedUntil].some(
    ([guest, until]) => guest !== userId && until > residentsNow(world) && !room.inside.has(guest),
  )

/** Whether no other person is here, was here just now or has a promise. Residents sit down opposite nobody else. */
export const isAlone = (world: World, room: Room, userId: number) =>
  ![...room.inside].some((id) => id !== userId && !isResident(world, id)) &&
  ![...room.leftAt].some(([id, at]) => id !== userId && at + GONE_MS > residentsNow(world)) &&
  !isPlacePromised(world, room, userId)
