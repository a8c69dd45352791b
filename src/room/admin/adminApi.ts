/*
 * Requests for managing a room: changing its settings, resetting the charm values of its seats,
 * and reading its lists of people page by page.
 */
import { RoomUser } from '../../models/room'
import { AppRequest } from '../../net/AppRequest'
import { fetchCursorPage } from '../../net/fetchCursorPage'

/**
 * Only the keys that are given get sent: `{ text_mute: true }` goes out with `room_id` alone.
 */
interface RoomSettings {
  title?: string
  mic_mode?: number
  text_mute?: boolean
}

/** Everybody inside learns of it by a `room_change` message. */
export const updateRoom = (roomId: number, settings: RoomSettings) =>
  AppRequest.put('/api/v1/room/update', { data: { room_id: roomId, ...settings } })

export const clearSeatCharmValues = (roomId: number) =>
  AppRequest.delete('/api/v1/room/seats/charm_value', { queryParameters: { room_id: roomId } })

/**
 * Fixes path and list key once; the room and the cursor come with each call, for 40 people a page.
 */
const listOf = (path: string, listKey: string) => (roomId: number, after: string | null) =>
  fetchCursorPage(path, { listKey, as: RoomUser, after, queryParameters: { room_id: roomId, size: 40 } })

export const fetchRoomBlacklist = listOf('/api/v1/room/audience/blacklist', 'members')
export const fetchRoomAdmins = listOf('/api/v1/room/admin/list', 'managers')
export const fetchRoomEmcees = listOf('/api/v1/room/emcee/list', 'emcees')
