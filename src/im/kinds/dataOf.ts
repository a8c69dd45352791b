import { logError } from '../../core/log'
import { type ChatCmd, chatKinds, type DataOf } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import { payloadOf } from '../payloadOf'

const read = new WeakMap<ImMessage, unknown>()

/** What a message of a kind carries; null: it is of another, or can't be read. Each message is read once. */
export function dataOf<C extends ChatCmd>(cmd: C, message: ImMessage): DataOf<C> | null {
  const payload = payloadOf(message)
  if (payload.cmd !== cmd) return null
  if (!read.has(message)) read.set(message, readData(cmd, payload.data))
  return read.get(message) as DataOf<C> | null
}

function readData(cmd: ChatCmd, data: unknown) {
  try {
    return chatKinds[cmd].data.fromJson(data ?? {})
  } catch (error) {
    logError(`${cmd}: ${error}`, 'im')
    return null
  }
}
