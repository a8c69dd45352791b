import { tr } from '../../core/translations'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'
import { TextMessageBubble } from './textItem'

/** Takes what no other kind has taken: the service sends what this version does not know. */
export const unknownItem: MessageItemBuilder<true> = {
  isOf: () => true,
  read: () => true,
  Look: UnsupportedMessageBubble,
}

function UnsupportedMessageBubble(props: MessageProps<true>) {
  return <TextMessageBubble {...props} data={tr('请升级最新版本查看')} />
}
