/*
 * Draws the gift banner that `RoomEffectService` holds at the moment, and nothing while that is
 * null. The layer reads the signal itself, so a new gift or a changed `isExiting` draws it again;
 * when that happens is wholly up to the service.
 */
import './banner.css'
import { tr } from '../../core/translations'
import type { SendGiftInfo } from '../../models/gift'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomEffectService } from './RoomEffectService'

/** Says who gave what to whom. It flies in from the left, and takes no touches. */
export function RoomGiftBannerLayer({ effects }: { effects: RoomEffectService }) {
  const { value: given } = effects.banner
  return given && <RoomGiftBanner given={given} />
}

/**
 * `isExiting` only adds a class: the service leaves the same gift in place for another 350 ms, so
 * that its leaving can be seen.
 */
const RoomGiftBanner = ({ given: { sender, receivers, gift, giftCnt, isExiting } }: { given: SendGiftInfo }) => (
  <div class={`gift-banner ${isExiting ? 'is-leaving' : ''}`} data-name="room_gift_banner">
    <UserAvatar user={sender} size={36} onTap={null} />
    <div class="min-w-0 text-12">
      <p dir="auto" class="max-w-100 truncate text-14">
        {sender.nickname}
      </p>
      <p class="flex gap-4">
        <span class="text-white/50">{tr('送给')}</span>
        <span class="max-w-72 truncate text-[#ffdb94]">
          {(receivers ?? []).map(({ nickname }) => nickname).join(',')}
        </span>
      </p>
    </div>
    <span class="gift-banner-count">
      <AppImage source={gift.icon} width={52} height={52} />
      <b>×{giftCnt}</b>
    </span>
  </div>
)
