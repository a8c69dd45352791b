import { randomUUID } from 'node:crypto'
import { type RoomCmd, type RoomDataOf, RoomPresence, SeatChange, SeatsChange } from '../../src/models/roomKinds'
import { sayToGroup } from '../messages/say'
import type { World } from '../World'
import { Room } from './Room'
import { roomUserOf } from './records'

const rooms = new WeakMap<World, Map<number, Room>>()

/** A room as it is now: who is inside, and on its seats. */
export function liveRoom(world: World, id: number): Room {
  if (!rooms.has(world)) rooms.set(world, new Map())
  const known = rooms.get(world)!
  if (!known.has(id))
    known.set(
      id,
      new Room(
        id,
        world.whereabouts.entries({ fits: (at) => at === id }).map(([who]) => who),
      ),
    )
  return known.get(id)!
}

/** Tells everybody inside, in the order in which things happened. `only` names some of them. */
export const tell = <C extends RoomCmd>(world: World, room: Room, cmd: C, data: RoomDataOf<C>, only?: number[]) =>
  sayToGroup(world, room.channel, cmd, data, { only })

const userIn = (world: World, room: Room, id: number) => roomUserOf(world, world.rooms.get(room.id)!, id)

export const seatedIn = (world: World, room: Room) =>
  room.seats.map((user) => (user === null ? null : userIn(world, room, user)))

/** Everybody hears who sits where, and only those are heard. */
export function tellSeats(world: World, room: Room) {
  const seats = seatedIn(world, room).map((user) => SeatChange.of({ user }))
  tell(world, room, 'seats_change', SeatsChange.of({ seats }))
  world.afterwards(() => world.voices?.silenceWhoStands(room))
}

/** Opens the door to somebody, and gives what lets them hear the others. They are inside once they join the group. */
export function letIn(world: World, room: Room, userId: number): string {
  const token = room.tokens.get(userId) ?? randomUUID()
  room.tokens.set(userId, token)
  const groups = world.lines?.groups
  groups?.make(room.channel, {
    onJoined: (id) => enter(world, room, id),
    onLeft: (id) => world.step(() => leave(world, room, id)),
  })
  groups?.letIn(room.channel, userId)
  return token
}

function enter(world: World, room: Room, userId: number) {
  room.inside.add(userId)
  world.whereabouts.put(userId, room.id)
  tell(world, room, 'room_enter', RoomPresence.of({ user: userIn(world, room, userId) }))
}

function leave(world: World, room: Room, userId: number) {
  room.inside.delete(userId)
  if (world.whereabouts.get(userId) === room.id) world.whereabouts.remove(userId)
  if (room.stand(userId)) tellSeats(world, room)
  tell(world, room, 'room_leave', RoomPresence.of({ user: userIn(world, room, userId) }))
}
