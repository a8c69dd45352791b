import type { ComponentChildren } from 'preact'
import { useRef, useState } from 'preact/hooks'
import { find } from '../../core/services'
import type { ImMessage } from '../../models/im'
import { HoldArea } from '../../ui/HoldArea'
import { UserAvatar } from '../../ui/people/UserAvatar'
import type { MessagePageController } from './MessagePageController'
import { SendMark } from './SendMark'
import { showMessageActionMenu } from './showMessageActionMenu'

interface Props {
  message: ImMessage
  isOwn: boolean
  page: MessagePageController
  /** What can be copied of it, or ''. Null: it has no menu. */
  words: string | null
  children: ComponentChildren
}

/** The writer's face beside what they wrote; and for one's own, how far it has come. */
export const MessageRowFrame = ({ children, ...props }: Props) => (
  <div class={`flex items-start gap-8 ${props.isOwn ? 'flex-row-reverse' : ''}`}>
    <Writer {...props} />
    {props.words === null ? children : <Held {...props}>{children}</Held>}
    {props.isOwn && <SendMark {...props} />}
  </div>
)

/** A finger that stays on it opens its menu, and it darkens as long as that is open. */
function Held({ message, isOwn, page, words, children }: Props) {
  const bubble = useRef<HTMLDivElement>(null)
  const [isOpen, setOpen] = useState(false)
  const open = async () => {
    setOpen(true)
    await showMessageActionMenu(bubble.current!, { message, isOwn, page, words: words! })
    setOpen(false)
  }
  return (
    <HoldArea onHold={open}>
      <div ref={bubble} class={isOpen ? (isOwn ? 'brightness-80' : 'brightness-62') : ''}>
        {children}
      </div>
    </HoldArea>
  )
}

function Writer({ message, isOwn, page }: Omit<Props, 'children'>) {
  const user = find('UserStore')
  const known = isOwn ? user.mineInfo.value : page.peerUser.value
  const { sender: userId, nickname, avatar } = message
  return (
    <UserAvatar
      user={known ?? { userId, nickname, avatar }}
      frameId={known?.avatarFrameId}
      size={40}
      scene="私聊头像"
    />
  )
}
