import { isObject } from '../models/fieldTypes'
import { ElementType, type ImMessage } from '../models/im'
import { readJson } from '../models/json'

/** The content of a custom message: its kind and its data. `cmd` is null for one that can't be read. */
export interface Payload {
  cmd: string | null
  data: unknown
}

const NONE: Payload = { cmd: null, data: undefined }
const cache = new WeakMap<ImMessage, Payload>()

export function payloadOf(message: ImMessage): Payload {
  if (message.elementType !== ElementType.custom) return NONE
  const known = cache.get(message)
  if (known) return known
  const payload = readPayload(message.data)
  cache.set(message, payload)
  return payload
}

function readPayload(text: string): Payload {
  try {
    const payload = readJson(text)
    return isObject(payload) && typeof payload.cmd === 'string' ? { cmd: payload.cmd, data: payload.data } : NONE
  } catch {
    return NONE
  }
}
