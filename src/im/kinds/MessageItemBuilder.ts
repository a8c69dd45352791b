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

/** How one kind of message stands in a page. */
export interface MessageItemBuilder<Data = any> {
  /** Whether a message is of this kind. */
  isOf(message: ImMessage): boolean
  /** What it shows; null: nothing. */
  read(message: ImMessage, page: MessagePageController): Data | null
  Look(props: MessageProps<Data>): VNode | null
  /** What can be copied of it, or ''. A kind without this has no menu. */
  wordsOf?(data: Data): string
  /** Stands alone across the page, without a face, a mark and a menu. */
  isAlone?: boolean
  /** Says itself when it was. */
  hasOwnTime?: boolean
}

/** A custom message by its `cmd`. One that can't be read belongs to no kind, and shows as unknown. */
export const customItem = <C extends ChatCmd>(
  cmd: C,
  look: Pick<MessageItemBuilder<DataOf<C>>, 'Look' | 'isAlone' | 'hasOwnTime'>,
): MessageItemBuilder<DataOf<C>> => ({
  ...look,
  isOf: (message) => dataOf(cmd, message) !== null,
  read: (message) => dataOf(cmd, message),
})
