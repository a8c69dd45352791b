import { useEffect, useState } from 'preact/hooks'
import { preloadPictures } from '../../core/assets'
import { tr } from '../../core/translations'
import { ElementType, type ImMessage } from '../../models/im'
import { ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessagePageController } from './MessagePageController'

/** A text that arrives sooner never shows the sending icon. */
const SENDING_MARK_AFTER_MS = 1000

/** Loads the icons ahead: without a network, the one for "failed" could not be fetched. */
export const preloadSendMarks = () =>
  preloadPictures('assets/icons/im/msg_sending.png', 'assets/icons/im/msg_failed.png')

const isMedia = ({ elementType }: ImMessage) => elementType === ElementType.image || elementType === ElementType.sound

/** Shows whether the person's own message is being sent, has arrived, was read or failed. */
export function SendMark({ message, page }: { message: ImMessage; page: MessagePageController }) {
  const status = page.statusOf(message)
  if (status === 'sending')
    return <SendingMark key={message.time} delay={isMedia(message) ? 0 : SENDING_MARK_AFTER_MS} />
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

function SendingMark({ delay }: { delay: number }) {
  const [isLate, setLate] = useState(delay === 0)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), delay)
    return () => clearTimeout(timer)
  }, [delay])
  return (
    <span class="size-24 self-center">
      {isLate && <AppImage class="sending-mark" source="assets/icons/im/msg_sending.png" width={24} height={24} />}
    </span>
  )
}
