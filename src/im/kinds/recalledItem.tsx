import { tr } from '../../core/translations'
import { ElementType, type ImMessage } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { dataOf } from './dataOf'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'
import { summaryOf } from './summaryOf'

/** What is left of a message that was taken back. Its writer can write the text anew. */
export const recalledItem: MessageItemBuilder<string> = {
  isOf: ({ revoker }) => revoker > 0,
  read: summaryOf,
  isAlone: true,
  Look: RevokedMessageLine,
}

function RevokedMessageLine({ message, data: words, isOwn, page }: MessageProps<string>) {
  const text = writtenIn(message)
  const rewrite = isOwn && text ? page.rewrite : null
  return (
    <p class="flex items-center justify-center gap-4 text-12 text-white/60">
      {words}
      {rewrite && (
        <AppButton class="p-8 text-accent" onTap={() => rewrite(text)}>
          {tr('重新编辑')}
        </AppButton>
      )}
    </p>
  )
}

/** The first words to somebody have become a greeting. */
const writtenIn = (message: ImMessage) =>
  message.elementType === ElementType.text ? message.data : (dataOf('accessory_text', message)?.text ?? '')
