import { ImStatuses } from '../../src/models/im'
import { isOnlineFor } from '../people/followAndBlock'
import type { World } from '../World'

/** Sets whether somebody has the app open, and tells those who watch them. */
export function setPresence(world: World, userId: number, isOnline: boolean, isAway = false) {
  const before = world.people.get(userId)
  if (!before || (before.isOnline === isOnline && before.isAway === isAway)) return
  world.people.change(userId, { isOnline, isAway })
  world.afterwards(() => world.connections?.tellStatus(userId))
}

/** Who of them is online, as their chats and their page show it to `viewer`. */
export function statusesOf(world: World, viewer: number, users: readonly number[]): ImStatuses {
  const isOnline = (id: number) => {
    const person = world.people.get(id)
    return person !== undefined && isOnlineFor(world, viewer, person)
  }
  return ImStatuses.whole({ online: users.filter(isOnline), offline: users.filter((id) => !isOnline(id)) })
}
