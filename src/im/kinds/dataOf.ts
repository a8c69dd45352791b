import { logError } from '../../core/log'
import { type ChatCmd, chatKinds, type DataOf } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import { payloadOf } from '../payloadOf'

const cache = new WeakMap<ImMessage, unknown>()

/** The data of a custom message with this `cmd`; null: it has another `cmd`, or can't be read. */
export function dataOf<C extends ChatCmd>(cmd: C, message: ImMessage): DataOf<C> | null {
  const payload = payloadOf(message)
  if (payload.cmd !== cmd) return null
  if (!cache.has(message)) cache.set(message, readData(cmd, payload.data))
  return cache.get(message) as DataOf<C> | null
}

function readData(cmd: ChatCmd, data: unknown) {
  try {
    return chatKinds[cmd].data.fromJson(data ?? {})
  } catch (error) {
    logError(`${cmd}: ${error}`, 'im')
    return null
  }
}
