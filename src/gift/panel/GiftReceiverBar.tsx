/*
 * Shows a row of seats whose avatars can be tapped to choose who gets the gift, beside a button
 * that chooses or clears all of them. It holds no choice of its own: seats, chosen ids and the
 * button's wording are read from `panel.receivers`, and taps go back through the panel.
 */
import { useComputed } from '../../core/reactive'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { GiftPanelController } from './GiftPanelController'
import type { GiftSeat } from './GiftReceivers'

/**
 * Compared with the seated user's `role`; a match puts the owner icon where the seat number would
 * be.
 */
const OWNER = 20

/** Who sits in the room, and which of them get the gift. */
export const GiftReceiverBar = ({ panel }: { panel: GiftPanelController }) => (
  <div class="flex h-58 items-center gap-8 px-10 pt-10">
    <div class="scroll-row flex min-w-0 flex-1 mask-r-from-90%">
      {panel.receivers.seats.value.map((seat) => (
        <Receiver key={seat.position} seat={seat} panel={panel} />
      ))}
    </div>
    <AppButton
      class="h-28 min-w-50 shrink-0 rounded-14 bg-white/10 px-10 text-12 whitespace-nowrap"
      onTap={panel.toggleAllReceivers}
    >
      {panel.receivers.areAllChosen.value ? tr('全不选') : tr('全选')}
    </AppButton>
  </div>
)

function Receiver({ seat: { position, user }, panel }: { seat: GiftSeat; panel: GiftPanelController }) {
  // An empty seat gets id 0. `GiftReceivers` leaves such seats out of `seated`, so choosing all
  // does not mark them.
  const id = user?.userId ?? 0
  const isOwner = user?.role === OWNER
  // Follows the shared `ids`, so choosing all or clearing moves the pink border and badge here
  // too.
  const isChosen = useComputed(() => panel.receivers.ids.value.includes(id)).value
  return (
    <AppButton
      class={`relative mx-3 grid size-38 shrink-0 place-items-center rounded-full border ${isChosen ? 'border-[#ff87c5]' : 'border-transparent'}`}
      label={`${isOwner ? tr('房主') : position + 1} ${user?.nickname}`}
      isChosen={isChosen}
      onTap={() => panel.toggleReceiver(id)}
    >
      <UserAvatar user={user} size={32} onTap={null} />
      <span
        class={`absolute bottom-0 left-1/2 grid size-12 -translate-x-1/2 place-items-center rounded-full font-number text-8 font-bold ${isChosen ? 'bg-[#ff87c5]' : 'bg-black/70'}`}
      >
        {isOwner ? <AppImage source="assets/icons/room_owner.png" width={8} height={6} /> : position + 1}
      </span>
    </AppButton>
  )
}
