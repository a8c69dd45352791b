import { computed } from '../core/reactive'
import { remoteFlags } from '../core/remoteFlags'
import { find } from '../core/services'
import { untilTrue } from '../core/untilTrue'
import { isObject } from '../models/fieldTypes'
import { readJson } from '../models/json'
import { showToast } from '../ui/toast'
import { findRandomRoom } from './party/enterRandomRoom'

type Parameters = Readonly<Record<string, string>>

/** Whoever has waited longer is doing something else by now. */
const PATIENCE_MS = 10_000
/** On a first start over a bad connection this may come after the first page. */
const isRoomSwitchKnown = computed(() => remoteFlags.is_switch.value !== null)

/** Enters the room with this id, or with 0 a random open one. Other parameters go to its page. */
export async function openRoomLink({ id = '', ...parameters }: Parameters) {
  if (!isRoomLink({ id, ...parameters })) return
  await untilTrue(isRoomSwitchKnown, PATIENCE_MS)
  if (Number(id) > 0) return find('RoomManager').enterRoom(Number(id), null, parameters)
  const answer = await findRandomRoom(1)
  if (answer?.data && answer.data > 0) find('RoomManager').enterRoom(answer.data, null, parameters)
  else if (answer?.errorMessage) showToast(answer.errorMessage)
}

/** Shows which room a link leads to. True: the person wants to enter it. */
export async function askBeforeRoomLink(parameters: Parameters) {
  if (!isRoomLink(parameters)) return false
  const { askToEnter } = await import('./askToEnter')
  return askToEnter(Number(parameters.id), parameters.operation)
}

function isRoomLink({ id = '', operationData }: Parameters) {
  if (operationData && !isObject(readJson(operationData))) throw new Error('operationData is no object')
  return /^\s*[+-]?\d+\s*$/.test(id)
}

/** Opens somebody's card, if the person is in a room. */
export async function openUserCardLink({ user_id: userId = '' }: Parameters) {
  const room = find('RoomManager').room.peek()
  if (!room || !/^\d{1,15}$/.test(userId)) return
  const { showRoomPersonalSheet } = await import('./people/RoomUserCard')
  void showRoomPersonalSheet(room, Number(userId))
}
