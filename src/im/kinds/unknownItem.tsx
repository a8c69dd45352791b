import { tr } from '../../core/translations'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'
import { TextMessageBubble } from './textItem'

/** For every message that no other item accepts, such as a kind from a later version. */
export const unknownItem: MessageItemBuilder<true> = {
  isOf: () => true,
  read: () => true,
  Look: UnsupportedMessageBubble,
}

function UnsupportedMessageBubble(props: MessageProps<true>) {
  return <TextMessageBubble {...props} data={tr('请升级最新版本查看')} />
}
