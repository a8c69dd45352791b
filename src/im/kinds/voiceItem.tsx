/*
 * Draws a voice message as a button with its duration and hands the tap to the page's `voices`,
 * which also tells which message is playing.
 */
import { tr } from '../../core/translations'
import { ElementType, type ImSound } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'

/** A voice message. A tap plays it, and the next one stops it. */
export const voiceItem: MessageItemBuilder<ImSound> = {
  isOf: ({ elementType }) => elementType === ElementType.sound,
  read: ({ sound }) => sound,
  textToCopy: () => '',
  Look: VoiceMessageBubble,
}

function VoiceMessageBubble({ message, data: { duration }, isOwn, page: { voices } }: MessageProps<ImSound>) {
  // `playing` holds a single id, so the bubble of another message goes back to its icon when this
  // one starts. On a page without `voices` this is false, and the button below gets no tap
  // handler.
  const isPlaying = voices?.playing.value === message.id
  // Part of the icon's file name, so both words need a picture in the assets.
  const shade = isOwn ? 'black' : 'white'
  return (
    <AppButton
      class={`h-44 gap-6 px-14 ${isOwn ? 'own-bubble' : 'peer-bubble flex-row-reverse'}`}
      label={`${isPlaying ? tr('停止') : tr('播放语音')} ${duration}″`}
      onTap={voices && (() => voices.toggle(message))}
    >
      <span class="font-number text-16 font-medium">{duration}″</span>
      <span class="flex w-26 justify-center">
        {isPlaying ? (
          <PartyLiveTag size={22} />
        ) : (
          <AppImage source={`assets/icons/im/chat_audio_${shade}.png`} width={26} height={14} />
        )}
      </span>
    </AppButton>
  )
}
