/*
 * Shows a gift in a bubble with its name, icon and count, on the side of whoever gave it. The
 * whole bubble is a button that hands the gift data back to the page, which plays the effect.
 */
import { tr } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** A gift that one of the two gave the other. A tap plays its effect again. */
export const giftItem = customItem('give_gift', {
  Look: GiftMessageCard,
})

/**
 * `playGift` may be missing on a page; `onTap` then gets no handler. The receiver's name is left
 * out when it is unknown or empty.
 */
function GiftMessageCard({ data: gift, isOwn, page: { playGift } }: MessageProps<DataOf<'give_gift'>>) {
  return (
    <AppButton
      class={`max-w-256 min-w-0 shrink flex-col items-start gap-4 p-12 text-start ${isOwn ? 'own-bubble' : 'peer-bubble'}`}
      onTap={playGift && (() => playGift(gift))}
    >
      <p class="max-w-232 text-14 wrap-anywhere">
        {tr('送给')} {gift.receiver?.nickname && <span class="opacity-60">{gift.receiver.nickname} </span>}
        {gift.gift.name}
      </p>
      <span class="flex items-center gap-8">
        <AppImage source={gift.gift.icon} width={60} height={60} />
        <span class="font-number text-20 font-extrabold italic">×{gift.giftCnt}</span>
      </span>
    </AppButton>
  )
}
