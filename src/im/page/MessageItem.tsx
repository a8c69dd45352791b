import './message.css'
import type { ComponentChildren } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { ImMessage } from '../../models/im'
import { ImageButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import type { MessagePageController } from './MessagePageController'
import type { MessageRow } from './toRows'

interface Props {
  row: MessageRow
  /** In their order: the first that a message is of draws it. */
  kinds: readonly MessageItemBuilder[]
  page: MessagePageController
}

/** One message of a list, with the time above it. */
export function MessageItem({ row: { message, label }, kinds, page }: Props) {
  const kind = kinds.find((one) => one.isOf(message))
  const data = kind?.read(message)
  if (!kind || data === null) return null
  const isOwn = message.sender === find('UserStore').userId
  const look = <kind.Look message={message} data={data} isOwn={isOwn} page={page} />
  return (
    <div class="px-16 py-8">
      {label && <p class="pb-16 text-center text-12 text-muted">{label}</p>}
      {kind.isAlone ? (
        look
      ) : (
        <MessageRowFrame message={message} isOwn={isOwn} page={page}>
          {look}
        </MessageRowFrame>
      )}
    </div>
  )
}

interface FrameProps {
  message: ImMessage
  isOwn: boolean
  page: MessagePageController
  children: ComponentChildren
}

/** The writer's face beside what they wrote; and for one's own, how far it has come. */
const MessageRowFrame = ({ message, isOwn, page, children }: FrameProps) => (
  <div class={`flex items-start gap-8 ${isOwn ? 'flex-row-reverse' : ''}`}>
    <Writer message={message} isOwn={isOwn} page={page} />
    {children}
    {isOwn && <SendMark message={message} page={page} />}
  </div>
)

function Writer({ message, isOwn, page }: Omit<FrameProps, 'children'>) {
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

/** A text that arrives sooner shows no sign of its way. */
const PATIENCE_MS = 1000

function SendMark({ message, page }: { message: ImMessage; page: MessagePageController }) {
  const status = page.statusOf(message)
  if (status === 'sending') return <SendingMark key={message.time} />
  if (status === 'failed') {
    return (
      <ImageButton
        class="size-40 self-center"
        source="assets/icons/im/msg_failed.png"
        imageSize={22}
        label={tr('重新发送')}
        onTap={() => page.send(message)}
      />
    )
  }
  const [mark, label] = status === 'read' ? ['msg_readed', tr('已读')] : ['msg_unread', tr('已送达')]
  return (
    <span class="self-end" role="img" aria-label={label}>
      <AppImage source={`assets/icons/im/${mark}.png`} width={18} height={12} />
    </span>
  )
}

function SendingMark() {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [])
  return (
    <span class="size-24 self-center">
      {isLate && <AppImage class="sending-mark" source="assets/icons/im/msg_sending.png" width={24} height={24} />}
    </span>
  )
}
