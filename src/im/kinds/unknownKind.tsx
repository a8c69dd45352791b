import { tr } from '../../core/translations'
import type { MessageKind } from './MessageKind'
import { TextBubble } from './textKind'

/** Takes what no other kind has taken: the service sends what this version does not know. */
export const unknownKind: MessageKind<true> = {
  isOf: () => true,
  read: () => true,
  Look: (props) => <TextBubble {...props} data={tr('请升级最新版本查看')} />,
}
