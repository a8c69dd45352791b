import { list } from '../models/kinds'
import { int, Model, maybe, text } from '../models/Model'
import { RoomData, RoomUser, seatedUsers } from '../models/room'
import { AppRequest } from '../net/AppRequest'

/** `total_cnt` counts all who are inside; `last_id` asks for the next page. */
class MemberPage extends Model('MemberPage', { members: list(RoomUser), last_id: text, total_cnt: int }) {}

export const fetchRoomToken = (roomId: number) =>
  AppRequest.get('/api/v1/room/token', { queryParameters: { room_id: roomId }, as: RoomData })

export const fetchRoomMembers = (roomId: number, lastId = '') =>
  AppRequest.get('/api/v1/room/members', {
    queryParameters: { room_id: roomId, size: 40, ...(lastId && { last_id: lastId }) },
    as: MemberPage,
  })

export const fetchRoomUserInfo = (userId: number, roomId: number) =>
  AppRequest.get('/api/v1/room/user/info', {
    queryParameters: { user_id: userId, room_id: roomId },
    dataKey: 'user',
    as: RoomUser,
  })

export const fetchMicSeats = (roomId: number) =>
  AppRequest.get('/api/v1/room/mic/list', { queryParameters: { room_id: roomId }, dataKey: 'seats', as: seatedUsers })

/** `micOrder` counts from 1; 0 leaves the choice to the server. */
export const postMicUp = (roomId: number, micOrder: number) =>
  AppRequest.post('/api/v1/room/mic/up', {
    data: { room_id: roomId, mic_order: micOrder },
    dataKey: 'mic_order',
    as: maybe(int),
  })

export const postMicDown = (roomId: number) => AppRequest.post('/api/v1/room/mic/down', { data: { room_id: roomId } })

/** A room to enter; 0: there is none. `scene` 1 is asked for by links that name no room. */
export const fetchRandomRoomId = ({ scene = 0 } = {}) =>
  AppRequest.get('/api/v1/room/random/choice', { queryParameters: { scene }, dataKey: 'room_id', as: int })
