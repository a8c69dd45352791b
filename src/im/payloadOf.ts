import { ElementType, type ImMessage } from '../models/im'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'

/** What a custom message says of itself. One that can't be read says nothing. */
export interface Payload {
  cmd: string | null
  data: unknown
}

const NONE: Payload = { cmd: null, data: undefined }
const read = new WeakMap<ImMessage, Payload>()

export function payloadOf(message: ImMessage): Payload {
  if (message.elementType !== ElementType.custom) return NONE
  const known = read.get(message)
  if (known) return known
  const payload = readPayload(message.data)
  read.set(message, payload)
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
