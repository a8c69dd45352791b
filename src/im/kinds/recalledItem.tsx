import { tr } from '../../core/translations'
import { ElementType } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import type { MessageItemBuilder } from './MessageItemBuilder'
import { summaryOf } from './summaryOf'

/** What is left of a message that was taken back. Its writer can write the text anew. */
export const recalledItem: MessageItemBuilder<string> = {
  isOf: ({ revoker }) => revoker > 0,
  read: summaryOf,
  isAlone: true,
  Look({ message: { elementType, data: text }, data: words, isOwn, page }) {
    const rewrite = isOwn && elementType === ElementType.text && text ? page.rewrite : null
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
  },
}
