/*
 * Puts the chat page together: the layer it is opened in makes a `ChatPageController`, and the
 * parts of the page get that one controller or a piece of it. They share its state instead of
 * passing values among themselves, so a message, a room or an open panel shows up wherever it is
 * read.
 */
import type { Layer } from '../../core/layers'
import { isFlagOn } from '../../core/remoteFlags'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import { ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { TapToClose } from '../../ui/TapToClose'
import { OtherDeviceBar } from '../OtherDeviceBar'
import { MessageList } from '../page/MessageList'
import { ChatInputBar } from './ChatInputBar'
import { ChatPageController } from './ChatPageController'
import { ChatProfileCard } from './ChatProfileCard'
import { ChatQuickBar } from './ChatQuickBar'
import { chatItems } from './chatItems'
import { PeerPartyBar } from './PeerPartyBar'
import { RelationLevelBadge } from './RelationLevelBadge'
import { VoiceRecordOverlay } from './VoiceRecordOverlay'

export default screen(
  (page: Layer) => new ChatPageController(page),
  (chat) => <ChatPage chat={chat} />,
)

/**
 * Only the messages and what lies over them are within `TapToClose`. A tap there closes the
 * keyboard or the panel, while the quick bar and the input bar stay outside and keep their taps to
 * themselves.
 */
function ChatPage({ chat }: { chat: ChatPageController }) {
  // `ChatProfileCard` asks the same flag before it leaves a gap for this bar, so the two
  // conditions have to change together.
  const room = isFlagOn('is_switch') && chat.room.value
  return (
    <div class="relative flex h-full flex-col">
      <AppNavBar
        title={<Peer chat={chat} />}
        actions={
          <>
            <RelationLevelBadge chat={chat} />
            <ImageButton source="assets/icons/nav_more.png" label={tr('更多')} onTap={chat.openOptions} />
          </>
        }
      />
      <OtherDeviceBar class="mx-16" />
      <TapToClose class="relative flex min-h-0 flex-1 flex-col" onClose={chat.bar.close}>
        {room && <PeerPartyBar room={room} />}
        <MessageList page={chat} kinds={chatItems} header={() => <ChatProfileCard chat={chat} />} />
        <VoiceRecordOverlay voice={chat.voice} />
      </TapToClose>
      <ChatQuickBar chat={chat} />
      <ChatInputBar chat={chat} />
      <GiftLayersSlot host={chat.gifts} />
    </div>
  )
}

/**
 * The name comes from the profile, until then from the conversation, and failing both it is a
 * no-break space, which keeps the line from collapsing. A status not yet known shows as offline.
 */
const Peer = ({ chat }: { chat: ChatPageController }) => (
  <>
    <span dir="auto" class="block truncate">
      {chat.peerUser.value?.nickname ?? chat.conversation.value?.nickname ?? '\u00a0'}
    </span>
    <span class="flex items-center justify-center gap-4 text-10 font-normal text-muted">
      <span class={`size-6 rounded-full ${chat.isOnline.value ? 'bg-[#3ddc84]' : 'bg-muted'}`} />
      {chat.isOnline.value ? tr('在线') : tr('离线')}
    </span>
  </>
)
