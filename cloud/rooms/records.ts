import { MicMode, MyInfo, RoomInfo, RoomMode, RoomPlayMode, RoomRole, RoomUser } from '../../src/models/room'
import { isVip, publicIdOf } from '../people/people'
import type { Emblem } from '../pictures/emblems'
import type { Table } from '../store/Table'
import { newId, type World } from '../World'

/** What is stored of a room. */
export interface RoomRecord {
  id: number
  ownerId: number
  title: string
  cover: string
  roomMode: number
  micMode: number
  isTextMuted: boolean
  playMode: number
  /** 0: no game. */
  gameId: bigint
}

declare module '../World' {
  interface World {
    rooms: Table<RoomRecord>
    /** The room that somebody owns. */
    ownRooms: Table<number>
    /** The room that somebody is in. */
    whereabouts: Table<number>
    /** The admins and comperes of a room. */
    roomRoles: Table<number, [room: number, person: number]>
    /** Until when somebody is banned from a room. */
    roomBans: Table<number, [room: number, person: number]>
    /** Who is banned from a room for good, and since when. */
    roomBlacklist: Table<number, [room: number, person: number]>
    /** Who follows a room, and since when. */
    roomFollowers: Table<number, [person: number, room: number]>
    /** The charm that somebody has in a room: it grows with the gifts that they get there. */
    charms: Table<number, [room: number, person: number]>
    /** How long people have sat on seats. */
    micSeconds: Table<number>
  }
}

export const newRoom: Readonly<Omit<RoomRecord, 'id' | 'ownerId' | 'title' | 'cover'>> = {
  roomMode: RoomMode.normal,
  micMode: MicMode.free,
  isTextMuted: false,
  playMode: RoomPlayMode.normal,
  gameId: 0n,
}

const coverOf = (id: number, emblem: Emblem) => `cloud:/pictures/cover/${emblem}-${id}.webp`

export const ownRoomOf = (world: World, id: number) => world.rooms.get(world.ownRooms.get(id) ?? 0)
export const currentRoomOf = (world: World, id: number) => world.rooms.get(world.whereabouts.get(id) ?? 0)

export function createRoom(world: World, ownerId: number, title: string, emblem: Emblem, more = {}): number {
  const id = newId(world)
  world.rooms.put(id, { id, ownerId, title, cover: coverOf(id, emblem), ...newRoom, ...more })
  world.ownRooms.put(ownerId, id)
  return id
}

export const roomInfoOf = (room: Readonly<RoomRecord>): RoomInfo =>
  RoomInfo.whole({
    roomId: room.id,
    publicId: String(room.id),
    ownerId: room.ownerId,
    title: room.title,
    roomMode: room.roomMode,
    playMode: room.playMode,
    gameId: room.gameId,
    micMode: room.micMode,
    textMute: room.isTextMuted,
    cover: room.cover,
    isLocked: undefined,
    isRecommend: undefined,
  })

export const roleIn = (world: World, { id, ownerId }: Readonly<RoomRecord>, userId: number): number =>
  userId === ownerId ? RoomRole.owner : (world.roomRoles.get([id, userId]) ?? RoomRole.member)

export const myInfoIn = (world: World, room: Readonly<RoomRecord>, userId: number): MyInfo =>
  MyInfo.whole({
    role: roleIn(world, room, userId),
    isFollow: Number(room.ownerId === userId || world.roomFollowers.has([userId, room.id])),
  })

export const charmOf = (world: World, roomId: number, userId: number) => world.charms.get([roomId, userId]) ?? 0

/** A person as the others in the room see them. */
export function roomUserOf(world: World, room: Readonly<RoomRecord>, userId: number): RoomUser {
  const person = world.people.get(userId)
  if (!person) return RoomUser.of({ userId })
  const { gender, nickname, avatar, frameId, medalIds, level } = person
  return RoomUser.whole({
    userId,
    publicId: publicIdOf(person),
    gender,
    nickname,
    avatar,
    avatarFrameId: frameId,
    medalIds,
    level,
    isVip: isVip(person),
    role: roleIn(world, room, userId),
    charmValue: charmOf(world, room.id, userId),
  })
}
