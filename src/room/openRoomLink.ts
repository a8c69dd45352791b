import { navigateTo } from '../core/navigation'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'
import { fetchRandomRoomId } from './roomApi'

/** A link names a room by its number, and with 0 any that is open. What else it carries, the room reads itself. */
export async function openRoomLink({ id = '', ...wishes }: Readonly<Record<string, string>>) {
  if (!/^\s*[+-]?\d+\s*$/.test(id)) return
  if (wishes.operationData && !isObject(readJson(wishes.operationData))) throw new Error('operationData is no object')
  const room = Number(id) > 0 ? Number(id) : (await fetchRandomRoomId({ scene: 1 })).data
  if (room && room > 0) void navigateTo('/room', { parameters: { ...wishes, id: String(room) } })
}
