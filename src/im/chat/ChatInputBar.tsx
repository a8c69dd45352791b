/*
 * Lays out the bar at the bottom of a chat from two parts of the `ChatPageController`: `bar`, with
 * the text and the open panel, and `voice`, whose state says whether the text or the hold-to-talk
 * button stands there. Taps go back to the controller, and its changed state draws the bar anew.
 */
import { useEffect } from 'preact/hooks'
import { preloadPictures } from '../../core/assets'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { InputBar, SendButton } from '../../ui/input/bar/InputBar'
import { AppImage } from '../../ui/picture/AppImage'
import type { ChatPageController } from './ChatPageController'
import { chatFunctions } from './chatFunctions'
import { HoldToTalkButton } from './HoldToTalkButton'

/** The input bar of a chat: text, emoji, voice messages, and behind "more" the `chatFunctions`. */
export function ChatInputBar({ chat }: { chat: ChatPageController }) {
  const { bar, voice } = chat
  // `ready`, `recording` and `toDelete` all count as speaking, so the keyboard icon stays
  // throughout a recording.
  const isSpeaking = voice.state.value !== 'idle'
  // Loaded ahead: the network may be gone by the time that somebody opens the panel.
  useEffect(() => preloadPictures(...chatFunctions.map(({ panelIcon }) => panelIcon)), [])
  // The send button needs text other than spaces, and text input. A draft left in the bar during
  // voice input leaves the "more" button in place.
  return (
    <InputBar
      bar={bar}
      hint={tr('想和Ta说点什么？')}
      before={
        <ImageButton
          source={`assets/icons/im/msg_input_${isSpeaking ? 'keyboard' : 'audio'}.png`}
          label={isSpeaking ? tr('键盘') : tr('语音')}
          onTap={isSpeaking ? chat.showTextInput : chat.showVoiceInput}
        />
      }
      instead={isSpeaking && <HoldToTalkButton voice={voice} />}
      after={!isSpeaking && bar.text.value.trim() ? <SendButton bar={bar} /> : <MoreButton chat={chat} />}
      panels={{ more: () => <ChatMorePanel chat={chat} /> }}
    />
  )
}

/**
 * Turned by 45 degrees while its panel is open. A tap also ends voice input, as `toggleMore` sets
 * that to `idle`.
 */
const MoreButton = ({ chat }: { chat: ChatPageController }) => (
  <ImageButton
    class={`size-40 transition-transform ${chat.bar.open.value === 'more' ? 'rotate-45' : ''}`}
    source="assets/icons/im/msg_input_more.png"
    imageSize={32}
    label={tr('更多功能')}
    onTap={chat.toggleMore}
  />
)

const ChatMorePanel = ({ chat }: { chat: ChatPageController }) => (
  <div class="grid grid-cols-4 gap-y-20 px-12 py-20">
    {chatFunctions.map(({ name, panelIcon, run }) => (
      <AppButton
        key={name}
        class="flex-col justify-start gap-8 text-center text-12 text-white/60"
        onTap={() => {
          // The panel goes first, so that it does not stay open behind what the function shows.
          // The text given to `run` tells this place from `ChatQuickBar`, which passes another for
          // the same functions.
          chat.bar.close()
          return run(chat, '拉起面板')
        }}
      >
        <span class="grid size-60 place-items-center rounded-16 bg-white/8">
          <AppImage source={panelIcon} width={32} height={32} />
        </span>
        <span class="w-full leading-16">{tr(name)}</span>
      </AppButton>
    ))}
  </div>
)
