import type { World } from '../World'

/** Who looks at the app now; whoever follows them hears of it. */
export function setPresence(world: World, userId: number, isOnline: boolean, isAway = false) {
  const before = world.people.get(userId)
  if (!before || (before.isOnline === isOnline && before.isAway === isAway)) return
  world.people.change(userId, { isOnline, isAway })
  world.afterwards(() => world.lines?.tellStatus(userId))
}
