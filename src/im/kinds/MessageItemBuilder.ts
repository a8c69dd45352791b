import type { VNode } from 'preact'
import type { ChatCmd, DataOf } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import type { MessagePageController } from '../page/MessagePageController'
import { dataOf } from './dataOf'

export interface MessageProps<Data> {
  message: ImMessage
  data: Data
  isOwn: boolean
  page: MessagePageController
}

/** How a page reads and draws one kind of message. */
export interface MessageItemBuilder<Data = any> {
  isOf(message: ImMessage): boolean
  /** The data that `Look` draws; null: the message is not shown. */
  read(message: ImMessage, page: MessagePageController): Data | null
  Look(props: MessageProps<Data>): VNode | null
  /** What "copy" in its menu copies; '' leaves that out. A kind without this has no menu. */
  textToCopy?(data: Data): string
  /** Takes the whole width, without avatar, sending mark and menu. */
  isAlone?: boolean
  /** Shows its time itself. */
  hasOwnTime?: boolean
}

/** The item for custom messages with this `cmd`. One whose data can't be read is left to `unknownItem`. */
export const customItem = <C extends ChatCmd>(
  cmd: C,
  look: Pick<MessageItemBuilder<DataOf<C>>, 'Look' | 'isAlone' | 'hasOwnTime'>,
): MessageItemBuilder<DataOf<C>> => ({
  ...look,
  isOf: (message) => dataOf(cmd, message) !== null,
  read: (message) => dataOf(cmd, message),
})
