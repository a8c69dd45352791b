import { tr } from '../../core/translations'
import type { MessageItemBuilder } from './MessageItemBuilder'
import { TextBubble } from './textItem'

/** Takes what no other kind has taken: the service sends what this version does not know. */
export const unknownItem: MessageItemBuilder<true> = {
  isOf: () => true,
  read: () => true,
  Look: (props) => <TextBubble {...props} data={tr('请升级最新版本查看')} />,
}
