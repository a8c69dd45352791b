import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { cutToDisplayLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { TextField } from '../../ui/input/TextField'
import { MessageList } from '../page/MessageList'
import { ChatPageController } from './ChatPageController'
import { chatMessageKinds } from './chatKinds'

export default screen(
  (page: Layer) => new ChatPageController(page),
  (chat) => <ChatPage chat={chat} />,
)

const ChatPage = ({ chat }: { chat: ChatPageController }) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={<Peer chat={chat} />} />
    <MessageList page={chat} kinds={chatMessageKinds} />
    <ChatInputBar chat={chat} />
  </div>
)

const Peer = ({ chat }: { chat: ChatPageController }) => (
  <>
    {chat.peerUser.value?.nickname}
    <span class="flex items-center justify-center gap-4 text-10 font-normal text-muted">
      <span class={`size-6 rounded-full ${chat.isOnline.value ? 'bg-[#3ddc84]' : 'bg-muted'}`} />
      {chat.isOnline.value ? tr('在线') : tr('离线')}
    </span>
  </>
)

/** A Chinese character or an emoji takes two. */
const LONGEST = 2000

const ChatInputBar = ({ chat }: { chat: ChatPageController }) => (
  <footer class="flex shrink-0 items-center gap-8 px-16 pt-8 pb-safe" onMouseDown={keepKeyboard}>
    <TextField
      class="h-40 flex-1 rounded-20 bg-field px-16 text-14 placeholder:text-muted"
      value={chat.text}
      shape={(text) => cutToDisplayLength(text, LONGEST)}
      placeholder={tr('想和Ta说点什么？')}
      onEnter={() => void chat.sendText.peek()?.()}
    />
    <ImageButton
      class={`size-40 ${chat.sendText.value ? '' : 'opacity-50'}`}
      source="assets/icons/im/msg_input_send.png"
      imageSize={32}
      label={tr('发送')}
      onTap={chat.sendText.value}
    />
  </footer>
)

// A button that takes the focus closes the keyboard.
function keepKeyboard(event: MouseEvent) {
  if (!(event.target as Element).closest('input')) event.preventDefault()
}
