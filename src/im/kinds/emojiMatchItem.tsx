/*
 * Draws the outcome of an emoji match as one card across the width of the chat. `customItem` picks
 * the messages by their `cmd` and hands over data that has already been read, so the card needs no
 * check of its own. The card sorts the two people into the reader and the other one, and a `Cell`
 * draws each of them; the reason and the match info below are the same for both.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import type { EmojiKitchenUser } from '../../models/kitchen'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** The result when the emoji of two people were matched. One's own stands first. */
export const emojiMatchItem = customItem('emoji_match_result', {
  isAlone: true,
  Look: EmojiMatchCard,
})

function EmojiMatchCard({ data: { sender, receiver, reason, matchInfo } }: MessageProps<DataOf<'emoji_match_result'>>) {
  // Whoever is not the sender counts as the receiver. For a reader with id 7, sender 5 and
  // receiver 7 give `mine` = receiver and `other` = sender.
  const isSender = sender.userId === find('UserStore').userId
  const [mine, other] = isSender ? [sender, receiver] : [receiver, sender]
  return (
    <section class="mx-auto max-w-335 rounded-24 bg-linear-to-b from-[#ffe08a] to-[#ffb86b] p-16 text-page">
      <h2 class="text-center text-16 font-extrabold">{tr('表情配对成功')}</h2>
      <div class="mt-12 flex justify-center gap-12">
        <Cell of={mine} label={tr('我')} />
        <Cell of={other} label={tr('TA')} />
      </div>
      <div class="mt-12 min-h-85 rounded-16 bg-white/70 p-12">
        <h3 class="text-12 opacity-60">{tr('配对理由')}</h3>
        <p class="mt-4 text-14 leading-normal font-semibold wrap-anywhere">{reason}</p>
      </div>
      <p class="mt-8 text-center text-12 opacity-70">{matchInfo}</p>
    </section>
  )
}

const Cell = ({ of: { emoji, title }, label }: { of: EmojiKitchenUser; label: string }) => (
  <div class="relative flex size-120 flex-col items-center justify-center gap-8 rounded-20 bg-white/60">
    <span class="absolute top-8 left-10 text-11 opacity-50">{label}</span>
    <AppImage source={emoji} width={64} height={64} fit="contain" />
    <span class="line-clamp-2 px-8 text-center text-12 leading-[1.2] font-semibold">{title}</span>
  </div>
)
