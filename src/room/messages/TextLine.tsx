/*
 * Draws one message of the public screen, with the sender's header above and the text in a bubble
 * below. Badges and bubble come from the message's own cloudCustomData, so nothing about the
 * writer is fetched here. While the status is 'sending', a small spinner stands just outside the
 * bubble's right edge.
 */
import type { ImMessage } from '../../models/im'
import { readSenderInfo } from '../../models/senderInfo'
import { ChatBubble } from '../../ui/people/ChatBubble'
import { Spinner } from '../../ui/Spinner'
import { WrittenText } from '../../ui/WrittenText'
import type { DrawRow } from './ScreenRow'
import { SenderHeader } from './SenderHeader'

/** A comment, in the chat bubble that its writer has chosen. */
export const TextLine: DrawRow<ImMessage> = ({ room, data: message }) => {
  const { sender, nickname, avatar, data, cloudCustomData, status } = message
  // This may come back empty: spreading it then adds no badges, and the bubble id falls back to 0.
  const info = readSenderInfo(cloudCustomData)
  return (
    <SenderHeader room={room} user={{ ...info, userId: sender, nickname, avatar }}>
      <ChatBubble bubbleId={info?.chatBubbleId ?? 0} isPeer class="relative w-fit max-w-full rounded-16 bg-black/30">
        <WrittenText text={data} lines={8} class="text-14" unfoldClass="opacity-60" />
        {status === 'sending' && (
          <span class="absolute top-[calc(50%-6px)] left-[calc(100%+6px)]">
            <Spinner size={12} isLate />
          </span>
        )}
      </ChatBubble>
    </SenderHeader>
  )
}
