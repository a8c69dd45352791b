import { tr } from '../../core/translations'
import { ElementType, type ImMessage } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { dataOf } from './dataOf'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'
import { summaryOf } from './summaryOf'

/** Stands in place of a message that was taken back. Its sender can edit the text again. */
export const recalledItem: MessageItemBuilder<string> = {
  isOf: ({ revoker }) => revoker > 0,
  read: summaryOf,
  isAlone: true,
  Look: RevokedMessageLine,
}

function RevokedMessageLine({ message, data: summary, isOwn, page }: MessageProps<string>) {
  const text = originalText(message)
  const rewrite = isOwn && text ? page.rewrite : null
  return (
    <p class="flex items-center justify-center gap-4 text-12 text-white/60">
      {summary}
      {rewrite && (
        <AppButton class="p-8 text-accent" onTap={() => rewrite(text)}>
          {tr('重新编辑')}
        </AppButton>
      )}
    </p>
  )
}

/** A first message to somebody was sent as a greeting (`accessory_text`). */
const originalText = (message: ImMessage) =>
  message.elementType === ElementType.text ? message.data : (dataOf('accessory_text', message)?.text ?? '')
