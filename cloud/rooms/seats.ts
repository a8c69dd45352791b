import { int } from '../../src/models/Model'
import { hasManagerRights, SEAT_COUNT } from '../../src/models/room'
import { type Api, answer, refuse } from '../http'
import type { World } from '../World'
import { liveRoom, seatedIn, tellSeats } from './live'
import type { Room } from './Room'
import { roleIn } from './records'

/** The room that somebody is in. Nobody reaches into another one. */
export function roomAsked(world: World, roomId: number, userId: number): Room {
  const room = world.rooms.has(roomId) ? liveRoom(world, roomId) : null
  if (!room?.inside.has(userId)) throw refuse('你不在这个房间里')
  return room
}

export const runsRoom = (world: World, room: Room, userId: number) =>
  hasManagerRights(roleIn(world, world.rooms.get(room.id)!, userId), room.seats[0] === userId)

export function serveSeats(api: Api, world: World) {
  api.get('/v1/room/mic/list', { room_id: int }, (me, { roomId }) =>
    answer({ seats: seatedIn(world, roomAsked(world, roomId, me.id)) }),
  )

  api.post('/v1/room/mic/up', { room_id: int, mic_order: int }, (me, { roomId, micOrder }) => {
    const room = roomAsked(world, roomId, me.id)
    const mayHost = runsRoom(world, room, me.id)
    const at = micOrder > 0 ? micOrder - 1 : room.freeSeat(mayHost)
    if (at < 0) return refuse('麦位已满')
    if (at >= SEAT_COUNT || (at === 0 && !mayHost)) return refuse('这是主持人的位置')
    if (room.seats[at] !== null) return refuse('麦位已有人')
    room.sit(me.id, at)
    tellSeats(world, room)
    return answer({ mic_order: at + 1 })
  })

  api.post('/v1/room/mic/down', { room_id: int }, (me, { roomId }) => {
    const room = roomAsked(world, roomId, me.id)
    if (room.stand(me.id)) tellSeats(world, room)
    return answer()
  })
}
