import type { UserInfoModel } from '../../src/models/user'
import { currentRoomOf, type RoomRecord } from '../rooms/records'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'
import { type Person, userInfoOf } from './people'

// Who follows and who has blocked whom.

type Circle = 'following' | 'fans' | 'friends' | 'blocked'

declare module '../World' {
  interface World {
    /** Who follows whom, with a number that grows with time. */
    follows: Table<number, [from: number, to: number]>
    /** Who has blocked whom, in the same way. */
    blocks: Table<number, [from: number, to: number]>
    /** The same by person: who is in their circles, the newest last. */
    circles: Table<number, [person: number, circle: Circle, since: number]>
  }
}

export function follow(world: World, from: number, to: number) {
  if (world.follows.has([from, to])) return
  const since = newId(world)
  world.follows.put([from, to], since)
  world.circles.put([from, 'following', since], to)
  world.circles.put([to, 'fans', since], from)
  if (!world.follows.has([to, from])) return
  world.circles.put([from, 'friends', since], to)
  world.circles.put([to, 'friends', since], from)
}

export function unfollow(world: World, from: number, to: number) {
  const since = world.follows.get([from, to])
  if (since === undefined) return
  world.follows.remove([from, to])
  world.circles.remove([from, 'following', since])
  world.circles.remove([to, 'fans', since])
  // They are friends since the later one followed.
  const friendsSince = Math.max(since, world.follows.get([to, from]) ?? 0)
  world.circles.remove([from, 'friends', friendsSince])
  world.circles.remove([to, 'friends', friendsSince])
}

export function block(world: World, from: number, to: number) {
  if (world.blocks.has([from, to])) return
  const since = newId(world)
  world.blocks.put([from, to], since)
  world.circles.put([from, 'blocked', since], to)
}

export function unblock(world: World, from: number, to: number) {
  const since = world.blocks.get([from, to])
  if (since === undefined) return
  world.blocks.remove([from, to])
  world.circles.remove([from, 'blocked', since])
}

/** Whether one of two people has blocked the other. */
export const isBlockBetween = ({ blocks }: World, one: number, other: number) =>
  blocks.has([one, other]) || blocks.has([other, one])

const isFriend = ({ follows }: World, one: number, other: number) =>
  follows.has([one, other]) && follows.has([other, one])

/** How many somebody follows, how many follow them, and how many friends they have. */
export function countFollows(world: World, id: number) {
  const count = (circle: Circle) => world.circles.count({ under: [id, circle] })
  return { followingCount: count('following'), fansCount: count('fans'), friendCount: count('friends') }
}

/** Whether one person is told that the other is online. Blocked, they don't hear of each other. */
export const isOnlineFor = (world: World, me: number, person: Readonly<Person>) =>
  person.isOnline && !isBlockBetween(world, me, person.id)

/** Whether the owner of a room has blocked somebody. They don't see it anywhere, and can't enter. */
export const isHiddenFrom = (world: World, { ownerId }: Readonly<RoomRecord>, userId: number) =>
  world.blocks.has([ownerId, userId])

/** The room that somebody is in, if `me` is told of it. */
export function roomShownTo(world: World, me: number, person: number) {
  const room = isBlockBetween(world, me, person) ? undefined : currentRoomOf(world, person)
  return room && !isHiddenFrom(world, room, me) ? room : undefined
}

/** A person as `me` sees them: with follows, friendship and blocks between the two. */
export const userInfoFor = (world: World, me: Readonly<Person>, person: Readonly<Person>): UserInfoModel =>
  userInfoOf(person).with({
    isFollowing: world.follows.has([me.id, person.id]),
    isBlack: world.blocks.has([me.id, person.id]),
    isFriend: isFriend(world, me.id, person.id),
    isOnline: isOnlineFor(world, me.id, person),
    roomId: roomShownTo(world, me.id, person.id)?.id,
  })
