import type { World } from '../World'

/** Sets whether somebody has the app open, and tells those who watch them. */
export function setPresence(world: World, userId: number, isOnline: boolean, isAway = false) {
  const before = world.people.get(userId)
  if (!before || (before.isOnline === isOnline && before.isAway === isAway)) return
  world.people.change(userId, { isOnline, isAway })
  world.afterwards(() => world.lines?.tellStatus(userId))
}
