import { find } from '../core/services'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'
import { showToast } from '../ui/toast'
import { fetchRandomRoomId } from './roomApi'

type Parameters = Readonly<Record<string, string>>

/** Enters the room with this id, or with 0 a random open one. Other parameters go to its page. */
export async function openRoomLink({ id = '', ...parameters }: Parameters) {
  if (!/^\s*[+-]?\d+\s*$/.test(id)) return
  if (parameters.operationData && !isObject(readJson(parameters.operationData)))
    throw new Error('operationData is no object')
  const room = Number(id) > 0 ? Number(id) : await findRandomRoom()
  if (room && room > 0) find('RoomManager').enterRoom(room, null, parameters)
}

async function findRandomRoom() {
  const { data, isSuccess, errorMessage } = await fetchRandomRoomId({ scene: 1 })
  if (!isSuccess) showToast(errorMessage)
  return data
}

/** Opens somebody's card, if the person is in a room. */
export async function openUserCardLink({ user_id: userId = '' }: Parameters) {
  const room = find('RoomManager').room.peek()
  if (!room || !/^\d{1,15}$/.test(userId)) return
  const { showRoomPersonalSheet } = await import('./people/RoomUserCard')
  void showRoomPersonalSheet(room, Number(userId))
}
