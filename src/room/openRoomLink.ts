import { find } from '../core/services'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'
import { showToast } from '../ui/toast'
import { findRandomRoom } from './party/enterRandomRoom'

type Parameters = Readonly<Record<string, string>>

/** Enters the room with this id, or with 0 a random open one. Other parameters go to its page. */
export async function openRoomLink({ id = '', ...parameters }: Parameters) {
  if (!/^\s*[+-]?\d+\s*$/.test(id)) return
  if (parameters.operationData && !isObject(readJson(parameters.operationData)))
    throw new Error('operationData is no object')
  if (Number(id) > 0) return find('RoomManager').enterRoom(Number(id), null, parameters)
  const answer = await findRandomRoom(1)
  if (answer?.data && answer.data > 0) find('RoomManager').enterRoom(answer.data, null, parameters)
  else if (answer?.errorMessage) showToast(answer.errorMessage)
}

/** Opens somebody's card, if the person is in a room. */
export async function openUserCardLink({ user_id: userId = '' }: Parameters) {
  const room = find('RoomManager').room.peek()
  if (!room || !/^\d{1,15}$/.test(userId)) return
  const { showRoomPersonalSheet } = await import('./people/RoomUserCard')
  void showRoomPersonalSheet(room, Number(userId))
}
