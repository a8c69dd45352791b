/*
 * Draws a centred line about a liked voice; whoever sent the message is the one who gave the like,
 * so `isOwn` alone picks the wording and the data is not read.
 */
import { tr } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** Says that one of the two liked the other's voice. */
export const voiceLikeItem = customItem('sound_card_like', {
  isAlone: true,
  Look: SoundCardLikeLine,
})

function SoundCardLikeLine({ isOwn }: MessageProps<DataOf<'sound_card_like'>>) {
  return (
    <p class="flex items-center justify-center gap-4 py-8 text-12 text-white/60">
      <AppImage source="assets/icons/im/chat_sound_card_like.png" width={16} height={16} />
      {isOwn ? tr('你点赞了对方的声音') : tr('对方点赞了你的声音')}
    </p>
  )
}
