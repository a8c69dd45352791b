import { find } from '../core/services'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'
import { showToast } from '../ui/toast'
import { fetchRandomRoomId } from './roomApi'

type Parameters = Readonly<Record<string, string>>

/** A link names a room by its number, and with 0 any that is open. What else it carries, the room reads itself. */
export async function openRoomLink({ id = '', ...wishes }: Parameters) {
  if (!/^\s*[+-]?\d+\s*$/.test(id)) return
  if (wishes.operationData && !isObject(readJson(wishes.operationData))) throw new Error('operationData is no object')
  const room = Number(id) > 0 ? Number(id) : await findRandomRoom()
  if (room && room > 0) find('RoomManager').enterRoom(room, null, wishes)
}

async function findRandomRoom() {
  const { data, failure, errorMessage } = await fetchRandomRoomId({ scene: 1 })
  if (failure) showToast(errorMessage)
  return data
}

/** Somebody's card, in the room where one is. */
export async function openCardLink({ user_id: userId = '' }: Parameters) {
  const room = find('RoomManager').room.peek()
  if (!room || !/^\d{1,15}$/.test(userId)) return
  const { showRoomPersonalSheet } = await import('./people/RoomUserCard')
  void showRoomPersonalSheet(room, Number(userId))
}
