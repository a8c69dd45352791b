import { randomUUID } from 'node:crypto'
import { ElementType } from '../../src/models/im'
import { hasManagerRights, type RoomUser } from '../../src/models/room'
import {
  AboutUser,
  ApplicationCount,
  RoomChange,
  type RoomCmd,
  type RoomDataOf,
  SeatChange,
  SeatMute,
  SeatsChange,
} from '../../src/models/roomKinds'
import { writeSenderInfo } from '../../src/models/senderInfo'
import { leaveTable } from '../games/gameTables'
import { promisePlace } from '../games/promisedPlaces'
import { startFreeGiftWait, stopFreeGiftWait } from '../gifts/freeGift'
import { updateRoomWishes } from '../gifts/wishRecords'
import { setPresence } from '../messages/presence'
import { sayToGroup } from '../messages/say'
import { mineInfoOf } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { isResident } from '../residents/residents'
import { isBlank, refuse } from '../server/http'
import type { World } from '../World'
import { Room } from './Room'
import { roleIn, roomInfoOf, roomUserOf } from './records'
import { beginVisit, endVisit } from './timeInRooms'

// Rooms as they are now: who is inside and on the seats, and what everybody there is told.

const LONGEST_COMMENT = 300

/** Where residents sit: seats between them stay free for others. */
const COMPANY_SEATS = [3, 7, 5]

const rooms = new WeakMap<World, Map<number, Room>>()

/** Whether residents are at home in a room. In those of people they are only guests, for a game. */
export const isHomeOfResidents = (world: World, roomId: number) =>
  residentIds.includes(world.rooms.get(roomId)?.ownerId ?? 0)

/** A room as it is now: who is inside, and on its seats. */
export function liveRoom(world: World, id: number): Room {
  if (!rooms.has(world)) rooms.set(world, new Map())
  const known = rooms.get(world)!
  if (!known.has(id)) {
    const guests = world.whereabouts.entries({ fits: (room) => room === id }).map(([guest]) => guest)
    const room = new Room(id, guests)
    const company = isHomeOfResidents(world, id) ? guests.filter((guest) => isResident(world, guest)) : []
    for (const [at, guest] of company.slice(0, COMPANY_SEATS.length).entries()) room.sit(guest, COMPANY_SEATS[at]!)
    known.set(id, room)
  }
  return known.get(id)!
}

/** Gives the room to whoever is inside. Refuses everybody else. */
export function roomWith(world: World, roomId: number, userId: number): Room {
  const room = world.rooms.has(roomId) ? liveRoom(world, roomId) : null
  if (!room?.inside.has(userId)) throw refuse('你不在这个房间里')
  return room
}

export const userIn = (world: World, room: Room, id: number): RoomUser =>
  roomUserOf(world, world.rooms.get(room.id)!, id)

/** Whether somebody may moderate a room: by their role, or as the compere on the first seat. */
export const mayManageRoom = (world: World, room: Room, userId: number) =>
  hasManagerRights(roleIn(world, world.rooms.get(room.id)!, userId), room.seats[0] === userId)

/** Sends a room message to everybody inside, or to some of them (`only`). They arrive in order. */
export const tell = <C extends RoomCmd>(
  world: World,
  room: Room,
  cmd: C,
  data: RoomDataOf<C>,
  only?: readonly number[],
) => sayToGroup(world, room.channel, cmd, data, { only })

export const seatedIn = (world: World, room: Room) =>
  room.seats.map((id) => (id === null ? null : userIn(world, room, id)))

/** Call when somebody came, left, sat down or stood up: changes who hears whom. */
const tellVoices = (world: World, room: Room) => world.afterwards(() => world.voices?.tell(room))

/** Tells everybody inside who sits where. Only those are heard. */
export function tellSeats(world: World, room: Room) {
  const seats = seatedIn(world, room).map((user) => SeatChange.whole({ user }))
  tell(world, room, 'seats_change', SeatsChange.whole({ seats }))
  tellVoices(world, room)
}

/** Frees somebody's seats in all other rooms: they can speak in one room at a time. */
export function standUpElsewhere(world: World, room: Room, userId: number) {
  for (const other of rooms.get(world)!.values()) if (other !== room && other.stand(userId)) tellSeats(world, other)
}

/** Call when somebody's name, photo or frame has changed: shows it on their seat, if they sit in a room. */
export function tellNewLook(world: World, userId: number) {
  const roomId = world.whereabouts.get(userId)
  const room = roomId === undefined ? null : liveRoom(world, roomId)
  if (room?.isSeated(userId)) tellSeats(world, room)
}

export const tellApplicants = (world: World, room: Room) =>
  tell(world, room, 'mic_apply_cnt_change', ApplicationCount.whole({ micApplyCnt: room.applicants.size }))

/** The badges beside somebody's comments in a room: VIP, level, medals, role. */
export const aboutWriter = (world: World, room: Room, id: number) =>
  writeSenderInfo(mineInfoOf(world.people.get(id)!), roleIn(world, world.rooms.get(room.id)!, id), Date.now())

/**
 * Lets somebody join the group of a room; once they do, they are inside. Gives a token for its voices: each time another
 * one, and they count until the person is put out.
 */
export function letIn(world: World, room: Room, userId: number): string {
  const token = room.tokens.get(userId) ?? randomUUID()
  room.tokens.set(userId, token)
  const groups = world.connections?.groups
  groups?.make(room.channel, {
    takes: ({ elementType, data }) =>
      elementType === ElementType.text &&
      !isBlank(data) &&
      data.length <= LONGEST_COMMENT &&
      !world.rooms.get(room.id)!.isTextMuted,
    aboutWriter: (id) => aboutWriter(world, room, id),
    onJoined(id) {
      enter(world, room, id)
      tellState(world, room, id)
    },
    onBack: (id) => tellState(world, room, id),
    onLeft: (id, isCut) => world.step(() => leave(world, room, id, isCut)),
  })
  groups?.letIn(room.channel, userId)
  promisePlace(world, room, userId, 'coming')
  return `${token}.${randomUUID()}`
}

/** Tells somebody who joins how the room is set up, which may have changed since they were let in, and who is muted. */
function tellState(world: World, room: Room, userId: number) {
  const roomInfo = roomInfoOf(world.rooms.get(room.id)!).toJson()
  tell(world, room, 'room_change', RoomChange.whole({ roomInfo }), [userId])
  for (const seated of room.seats) {
    if (seated === null || seated === userId) continue
    const mute = SeatMute.whole({ roomId: room.id, userId: seated, muted: room.muted.has(seated) })
    tell(world, room, 'room_mic_mute', mute, [userId])
  }
}

/** Removes somebody from a room. Tell them why before. */
export function putOut(world: World, room: Room, userId: number) {
  room.tokens.delete(userId)
  world.afterwards(() => {
    world.connections?.groups.putOut(room.channel, userId)
    // Residents are in no group.
    if (room.inside.has(userId)) world.step(() => leave(world, room, userId))
    // They don't come back: no place at the game waits for them.
    for (const kept of [room.promisedUntil, room.leftAt]) kept.delete(userId)
  })
}

/** Puts somebody into a room: a person who joined its group, or a resident. */
export function enter(world: World, room: Room, userId: number) {
  room.inside.add(userId)
  world.whereabouts.put(userId, room.id)
  if (isResident(world, userId)) setPresence(world, userId, true)
  world.afterwards(() => world.connections?.tellStatus(userId))
  beginVisit(world, userId)
  startFreeGiftWait(world, room.id, userId)
  updateRoomWishes(world, userId, room.id)
  tell(world, room, 'room_enter', AboutUser.whole({ user: userIn(world, room, userId) }))
  tellVoices(world, room)
}

/** Takes somebody out of a room. `isCut`: their connection was cut, and did not come back in time. */
export function leave(world: World, room: Room, userId: number, isCut = false) {
  const hasApplied = room.applicants.has(userId)
  room.leave(userId)
  if (world.whereabouts.get(userId) === room.id) {
    world.whereabouts.remove(userId)
    world.afterwards(() => world.connections?.tellStatus(userId))
    endVisit(world, userId)
  }
  // Whoever was cut off, or slept, goes on counting and comes back to the same visit.
  if (!isCut) stopFreeGiftWait(world, room.id, userId)
  updateRoomWishes(world, userId, room.id)
  leaveTable(world, room, userId, isCut)
  if (hasApplied) tellApplicants(world, room)
  tell(world, room, 'room_leave', AboutUser.whole({ user: userIn(world, room, userId) }))
  tellVoices(world, room)
}
