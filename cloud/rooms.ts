import { RoomInfo } from '../src/models/room'
import { answer, refuse, type Subject, signedIn } from './http'
import type { Emblem } from './pictures/emblems'
import { residentIds } from './seededPeople'
import { newId, type World } from './World'

interface Room {
  id: number
  ownerId: number
  title: string
  cover: string
  /** Who is inside. */
  memberIds: number[]
}

declare module './World' {
  interface World {
    rooms: Room[]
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

export const ownRoomOf = (world: World, id: number) => world.rooms.find((room) => room.ownerId === id)
export const roomAround = (world: World, id: number) => world.rooms.find((room) => room.memberIds.includes(id))

export const roomInfoOf = (room: Room): RoomInfo =>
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
  seed(world) {
    world.rooms = OPEN_ROOMS.map(([title, emblem, members]) => {
      const id = newId(world)
      const memberIds = members.map((at) => residentIds[at]!)
      return { id, ownerId: memberIds[0]!, title, cover: coverOf(id, emblem), memberIds }
    })
  },

  serve(api, world) {
    api.post('/v1/room/create', signedIn(world), (c) => {
      const me = c.get('me')
      if (!me.phone) return refuse('需要绑定手机号才可以创建房间', NO_PHONE)
      if (!me.isRealNameKnown) return refuse('需要实名认证才可以创建房间', NO_REAL_NAME)
      const known = ownRoomOf(world, me.id)
      if (known) return answer({ room_id: known.id })
      const id = newId(world)
      const title = String(c.get('body').title ?? '')
      world.rooms.push({ id, ownerId: me.id, title, cover: coverOf(id, 'mic'), memberIds: [] })
      return answer({ room_id: id })
    })
  },
}
