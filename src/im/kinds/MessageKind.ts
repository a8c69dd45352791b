import type { VNode } from 'preact'
import { logError } from '../../core/log'
import { type ChatCmd, chatKinds, type DataOf } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import type { MessagePageController } from '../page/MessagePageController'
import { payloadOf } from '../payloadOf'

export interface MessageProps<Data> {
  message: ImMessage
  data: Data
  isOwn: boolean
  page: MessagePageController
}

/** One kind of message: which ones are of it, and how they look. */
export interface MessageKind<Data = any> {
  isOf(message: ImMessage): boolean
  /** What it shows; null: nothing. */
  read(message: ImMessage): Data | null
  Look(props: MessageProps<Data>): VNode | null
  /** Stands alone across the page, without a face, a mark and a menu. */
  isAlone?: boolean
}

/** A custom message by its `cmd`. One that can't be read belongs to no kind, and shows as unknown. */
export function customKind<C extends ChatCmd>(
  cmd: C,
  look: Pick<MessageKind<DataOf<C>>, 'Look' | 'isAlone'>,
): MessageKind<DataOf<C>> {
  const known = new WeakMap<ImMessage, DataOf<C> | null>()
  const read = (message: ImMessage) => {
    if (!known.has(message)) known.set(message, readData(message))
    return known.get(message)!
  }
  const readData = (message: ImMessage): DataOf<C> | null => {
    const payload = payloadOf(message)
    if (payload.cmd !== cmd) return null
    try {
      return chatKinds[cmd].data.fromJson(payload.data ?? {})
    } catch (error) {
      logError(`${cmd}: ${error}`, 'im')
      return null
    }
  }
  return { ...look, read, isOf: (message) => read(message) !== null }
}
