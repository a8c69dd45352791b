/*
 * Keeps voice rooms in three tables and answers the requests that find or create them. A room lies
 * in `rooms` under its id, while the other two tables lead from a person to such an id, so finding
 * somebody's room takes two lookups. Seeding and the create request both go through `openRoom`.
 */
import { randomInt } from 'node:crypto'
import { int, text } from '../src/models/Model'
import { RoomInfo } from '../src/models/room'
import { answer, refuse, type Subject } from './http'
import type { Emblem } from './pictures/emblems'
import { residentIds } from './seededPeople'
import type { Table } from './store/Table'
import { newId, type World } from './World'

interface Room {
  id: number
  ownerId: number
  title: string
  cover: string
}

declare module './World' {
  interface World {
    rooms: Table<Room>
    /** The room that somebody owns. */
    ownRooms: Table<number>
    /** The room that somebody is in. */
    whereabouts: Table<number>
  }
}

const NO_PHONE = 4011
const NO_REAL_NAME = 4012
const NORMAL = 1

// Title, sign on the cover, who is inside by their place among the residents; the owner comes first.
const OPEN_ROOMS: [string, Emblem, number[]][] = [
  ['深夜电台 · 说说今天的小事', 'mic', [1, 2, 15, 20]],
  ['桃子的派对房，八点开唱', 'party', [11, 5, 19, 17, 7]],
  ['五子棋擂台，输了请奶茶', 'pad', [4, 14]],
  ['陪你睡着，不说话也可以', 'leaf', [9, 3, 22]],
]

const coverOf = (id: number, emblem: Emblem) => `cloud:/pictures/cover/${emblem}-${id}.svg`

/**
 * Without an entry for the person, the lookup goes on with id 0, which the random choice below
 * also gives for no room.
 */
export const ownRoomOf = (world: World, id: number) => world.rooms.get(world.ownRooms.get(id) ?? 0)
export const roomAround = (world: World, id: number) => world.rooms.get(world.whereabouts.get(id) ?? 0)

/**
 * Writes both tables together, so that `ownRoomOf` finds the room at once. It replaces any earlier
 * entry of the owner, so check for one first. Nobody is put inside.
 */
function openRoom(world: World, ownerId: number, title: string, emblem: Emblem): number {
  const id = newId(world)
  world.rooms.put(id, { id, ownerId, title, cover: coverOf(id, emblem) })
  world.ownRooms.put(ownerId, id)
  return id
}

export const roomInfoOf = (room: Readonly<Room>): RoomInfo =>
  RoomInfo.of({
    roomId: room.id,
    publicId: String(room.id),
    ownerId: room.ownerId,
    title: room.title,
    roomMode: NORMAL,
    cover: room.cover,
  })

/** Where people meet by voice. */
export const rooms: Subject = {
  tables: ['rooms', 'ownRooms', 'whereabouts'],

  seed(world) {
    for (const [title, emblem, members] of OPEN_ROOMS) {
      const id = openRoom(world, residentIds[members[0]!]!, title, emblem)
      // The numbers are positions in `residentIds`, not ids. The owner is among them, so they are
      // inside too.
      for (const at of members) world.whereabouts.put(residentIds[at]!, id)
    }
  },

  serve(api, world) {
    api.get('/v1/room/random/choice', { scene: int }, () => {
      const open = world.rooms.keys()
      // `randomInt` throws for an empty range. With no rooms it draws from 1 instead, gets
      // position 0, finds nothing there and answers 0.
      return answer({ room_id: open[randomInt(open.length || 1)] ?? 0 })
    })

    api.get('/v1/room/recommend/chat_entry', {}, () =>
      answer({ avatars: [], title: '有人正在聊天', sub_title: '进去听听，想说话就上麦' }),
    )

    api.post('/v1/room/create', { title: text }, (me, { title }) => {
      if (!me.phone) return refuse('需要绑定手机号才可以创建房间', NO_PHONE)
      if (!me.isRealNameKnown) return refuse('需要实名认证才可以创建房间', NO_REAL_NAME)
      // Whoever owns a room already gets that one back, and the new title is ignored. `openRoom`
      // runs only if there is none.
      return answer({ room_id: ownRoomOf(world, me.id)?.id ?? openRoom(world, me.id, title, 'mic') })
    })
  },
}
