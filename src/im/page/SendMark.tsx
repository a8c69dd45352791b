import { useEffect, useState } from 'preact/hooks'
import { bringPictures } from '../../core/assets'
import { tr } from '../../core/translations'
import { ElementType, type ImMessage } from '../../models/im'
import { ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessagePageController } from './MessagePageController'

/** A text that arrives sooner shows no sign of its way. */
const PATIENCE_MS = 1000

/** What tells that a message does not get through has to be here before the network goes. */
export const prepareMarks = () => bringPictures('assets/icons/im/msg_sending.png', 'assets/icons/im/msg_failed.png')

const isMedia = ({ elementType }: ImMessage) => elementType === ElementType.image || elementType === ElementType.sound

/** How far one's own message has come. */
export function SendMark({ message, page }: { message: ImMessage; page: MessagePageController }) {
  const status = page.statusOf(message)
  if (status === 'sending') return <SendingMark key={message.time} patience={isMedia(message) ? 0 : PATIENCE_MS} />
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

function SendingMark({ patience }: { patience: number }) {
  const [isLate, setLate] = useState(patience === 0)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), patience)
    return () => clearTimeout(timer)
  }, [patience])
  return (
    <span class="size-24 self-center">
      {isLate && <AppImage class="sending-mark" source="assets/icons/im/msg_sending.png" width={24} height={24} />}
    </span>
  )
}
