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
  /** What "copy" in its menu copies; '' leaves that out. Null: the message has no menu. */
  textToCopy: string | null
  children: ComponentChildren
}

/** A message with its sender's avatar, its menu and, for one's own, whether it was sent and read. */
export const MessageRowFrame = ({ children, ...props }: Props) => (
  <div class={`flex items-start gap-8 ${props.isOwn ? 'flex-row-reverse' : ''}`}>
    <SenderAvatar {...props} />
    {props.textToCopy === null ? children : <WithMenu {...props}>{children}</WithMenu>}
    {props.isOwn && <SendMark {...props} />}
  </div>
)

/** A long press opens the menu. The message is darker while that is open. */
function WithMenu({ message, isOwn, page, textToCopy, children }: Props) {
  const bubble = useRef<HTMLDivElement>(null)
  const [isOpen, setOpen] = useState(false)
  const open = async () => {
    setOpen(true)
    await showMessageActionMenu(bubble.current!, { message, isOwn, page, textToCopy: textToCopy! })
    setOpen(false)
  }
  return (
    <HoldArea takesFocus onHold={open}>
      <div ref={bubble} class={isOpen ? (isOwn ? 'brightness-80' : 'brightness-62') : ''}>
        {children}
      </div>
    </HoldArea>
  )
}

function SenderAvatar({ message, isOwn, page }: Omit<Props, 'children'>) {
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
