import type { ComponentChildren } from 'preact'
import { find } from '../../core/services'
import { bubbleLook } from './bubbleLook'

interface Props {
  /** The bubble that the sender wears. */
  bubbleId: number
  /** Somebody else's message: the tail is on the left. */
  isPeer?: boolean
  /** The look of a message whose sender wears none: `rounded-16 bg-black/30`. */
  class: string
  children: ComponentChildren
}

/** A message in the bubble that its sender wears. The bubble gives the text its colour. */
export function ChatBubble({ bubbleId, isPeer = false, class: plain, children }: Props) {
  const bubble = find('DressUp').findChatBubble(bubbleId)?.extraInfo
  const look = bubble && bubbleLook(bubble, isPeer)
  if (!look) return <div class={`p-12 ${plain}`}>{children}</div>
  return (
    <div class={look.stretched ? '' : plain} style={look.stretched}>
      <div class="px-24 py-17" style={{ background: look.corners }}>
        {children}
      </div>
    </div>
  )
}
