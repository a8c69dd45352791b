/*
 * Shows the free gift in a dialog, once for as long as the stored flag lasts. Both of its buttons
 * close the dialog and differ only in the value they close it with; the caller's `claim` runs
 * afterwards, when the dialog's promise has resolved.
 */
import { LocalStore } from '../../core/LocalStore'
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'

/** Says, once on this device, that staying in a room earns a free gift to give. */
export function showFreeGiftTips(gift: GiftInfoModel, claim: () => void) {
  if (LocalStore.get('free_gift_tips_dialog_shown')) return
  // Stored before the dialog opens, so closing it without claiming counts as shown too.
  LocalStore.put('free_gift_tips_dialog_shown', true)
  // The close button passes no value, which counts as not claimed.
  void showDialog<boolean>('free_gift_tips_dialog', (dialog) => (
    <FreeGiftTips gift={gift} claim={() => dialog.close(true)} close={() => dialog.close()} />
  )).then((isClaimed) => isClaimed && claim())
}

/**
 * `claim` here merely closes the dialog with true; it is not the caller's `claim`.
 */
interface Props {
  gift: GiftInfoModel
  claim: () => void
  close: () => void
}

const FreeGiftTips = ({ gift, claim, close }: Props) => (
  <section class="flex flex-col items-center gap-20">
    <div class="flex w-303 flex-col items-center rounded-24 bg-linear-to-b from-[#ffd3ea] via-[#fff4dc] to-white px-20 pt-40 pb-20 text-center text-page">
      <AppImage source={gift.icon} width={160} height={160} />
      <h2 class="mt-12 text-16 font-semibold">{gift.name}</h2>
      <p class="mt-4 mb-28 text-12 text-page/60">{tr('在房间内玩一会即可领取免费礼物哦！')}</p>
      <AppButton class="min-h-48 w-full rounded-24 bg-page text-16 font-medium text-white" onTap={claim}>
        {tr('领取并赠送')}
      </AppButton>
    </div>
    <ImageButton
      class="size-40"
      source="assets/icons/close_circular_translucent.png"
      label={tr('关闭')}
      onTap={close}
    />
  </section>
)
