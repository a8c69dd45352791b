/*
 * Shows an invitation as a bubble with the room's cover, title and number, where the whole bubble
 * is one button that enters the room.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { DataOf } from '../../models/chatKinds'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** An invitation to the room that the sender is in. A tap enters it. */
export const roomInviteItem = customItem('room_invite', {
  Look: RoomInviteCard,
})

/**
 * `isOwn` changes only the look: the class of the bubble and the tint behind the cover.
 */
function RoomInviteCard({ data: { room }, isOwn }: MessageProps<DataOf<'room_invite'>>) {
  // Without a `room` in the data nothing is drawn. The tap enters by `roomId`, while the reader
  // sees `publicId`; they are separate fields and must not be swapped.
  return (
    room && (
      <AppButton
        class={`max-w-256 min-w-0 shrink flex-col items-start gap-8 p-12 text-start ${isOwn ? 'own-bubble' : 'peer-bubble'}`}
        onTap={() => find('RoomManager').enterRoom(room.roomId, '私聊中邀请')}
      >
        <p class="text-16 leading-[1.4]">{tr('我正在玩“闲聊交友房”，快来和我一起玩吧～')}</p>
        <span class="flex w-full items-center gap-8">
          <span class={`size-48 shrink-0 overflow-hidden rounded-10 ${isOwn ? 'bg-black/10' : 'bg-white/10'}`}>
            <AppImage source={room.cover} width={48} height={48} />
          </span>
          <span class="min-w-0">
            <span dir="auto" class="block truncate text-16">
              {room.title}
            </span>
            <span class="block font-number text-11 opacity-60">ID {room.publicId}</span>
          </span>
        </span>
      </AppButton>
    )
  )
}
