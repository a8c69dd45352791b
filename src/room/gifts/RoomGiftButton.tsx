import './giftButton.css'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { IconProgressRing } from '../../ui/IconProgressRing'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomGiftService } from './RoomGiftService'

/** Opens the gift panel. Its ring counts down to the free gift; it shakes if the person has given nothing lately. */
export function RoomGiftButton({ gifts }: { gifts: RoomGiftService }) {
  const open = () => {
    trackEvent('voice_chat_gift_click')
    gifts.openPanel()
  }
  const isCalm = gifts.giftSentRecently.value
  return (
    <AppButton class="rounded-full bg-black/30" label={tr('礼物')} onTap={open}>
      <IconProgressRing progress={gifts.freeGift.progress.value}>
        <AppImage
          class={isCalm ? '' : 'gift-shakes'}
          source={`assets/images/${isCalm ? 'room/icon_bottom_gift' : 'personal/icon_gift_anim'}.png`}
          width={isCalm ? 20 : 32}
          height={isCalm ? 20 : 32}
        />
      </IconProgressRing>
    </AppButton>
  )
}
