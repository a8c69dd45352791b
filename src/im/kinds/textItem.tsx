/*
 * Accepts plain text messages and draws them in a bubble, which is exported so that other items
 * can show a text of their own in it.
 */
import { find } from '../../core/services'
import { ElementType } from '../../models/im'
import { ChatBubble } from '../../ui/people/ChatBubble'
import { WrittenText } from '../../ui/WrittenText'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'

/** A plain text, in the bubble that its sender has chosen. */
export const textItem: MessageItemBuilder<string> = {
  isOf: ({ elementType }) => elementType === ElementType.text,
  read: ({ data }) => data,
  textToCopy: (text) => text,
  Look: TextMessageBubble,
}

export function TextMessageBubble({ data, isOwn, page }: Pick<MessageProps<string>, 'data' | 'isOwn' | 'page'>) {
  const user = find('UserStore')
  // One's own bubble comes from the user's own profile, the other one from the peer's. As long as
  // that profile is not there, the id is 0.
  const { chatBubbleId = 0 } = (isOwn ? user.mineInfo.value : page.peerUser.value) ?? {}
  return (
    <ChatBubble bubbleId={chatBubbleId} isPeer={!isOwn} class={isOwn ? 'own-bubble' : 'peer-bubble'}>
      <WrittenText text={data} lines={30} class="max-w-232 text-16" unfoldClass="opacity-60" />
    </ChatBubble>
  )
}
