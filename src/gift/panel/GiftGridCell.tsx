/*
 * Draws one gift as a button that hands the tap to the panel's controller. Selection and countdown
 * are read from the controller's signals, so the cell keeps no state of its own. A gift with
 * neither a price nor the free mark keeps an invisible price line, which leaves the cells equally
 * high.
 */
import { useComputed } from '../../core/reactive'
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'
import type { GiftPanelController } from './GiftPanelController'

interface Props {
  gift: GiftInfoModel
  panel: GiftPanelController
}

/** One gift of the panel. It reads the selection itself, so that a tap draws two cells again and not the whole grid. */
export function GiftGridCell({ gift, panel }: Props) {
  // Ids are compared, not objects: a reload brings new gift objects with the same ids.
  const isSelected = useComputed(() => panel.selectedGift.value?.id === gift.id)
  // Without a room there is no countdown, and the wait is 0. While it runs the cell can still be
  // tapped: `selectGift` answers with a toast.
  const wait = gift.isFree ? (panel.room?.freeGiftWait.value ?? 0) : 0
  return (
    <AppButton
      class={`relative aspect-[0.73] flex-col large:aspect-auto rounded-8 border-2 ${isSelected.value ? 'border-[#ff87c5]' : 'border-transparent'}`}
      isChosen={isSelected.value}
      onTap={() => panel.selectGift(gift)}
    >
      <AppImage class={`h-scaled-64 w-scaled-64 ${wait ? 'opacity-50' : ''}`} source={gift.icon} />
      {wait > 0 && <Wait seconds={wait} />}
      <span class="mt-2 max-w-full truncate text-[length:calc(12*var(--scale))] large:text-[5.5cqw]">{gift.name}</span>
      <span class={`mt-2 flex items-center gap-2 ${gift.price || gift.isFree ? '' : 'invisible'}`}>
        <Diamond size={8} source="assets/icons/diamond_tiny.png" />
        <span class="font-number text-9 text-white/60">{gift.price}</span>
      </span>
      {gift.isFromPacket && gift.count > 0 && (
        <span class="absolute top-1 right-3 rounded-9 bg-black/70 px-6 font-number text-12">×{gift.count}</span>
      )}
    </AppButton>
  )
}

/**
 * 125 seconds read 2:05, as the minutes are rounded down and the rest is padded to two digits.
 */
const Wait = ({ seconds }: { seconds: number }) => (
  <span class="absolute inset-x-0 top-0 flex h-scaled-64 flex-col items-center justify-center text-9">
    <span class="font-number">
      {Math.floor(seconds / 60)}:{String(seconds % 60).padStart(2, '0')}
    </span>
    {tr('后可送')}
  </span>
)
