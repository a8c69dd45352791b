/*
 * Draws the balance and membership cards from the values that `MinePageController` holds. Each
 * card is one button with a picture as its background and the changing text placed over it, in
 * sizes that follow `--scale`. `VipState` chooses between a discount picture and the time before
 * or since the expiry.
 */
import { cappedCount } from '../../core/cappedCount'
import { minuteNow } from '../../core/minuteClock'
import { tr } from '../../core/translations'
import type { MineVipModel } from '../../models/session'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { MinePageController } from './MinePageController'
import { timeDistanceText } from './timeDistanceText'

const MILLION = 1_000_000

/**
 * Fills the card without taking up room in it. It has to come first there, or it would cover the
 * text.
 */
const Picture = ({ name, alt }: { name: string; alt?: string }) => (
  <AppImage class="absolute inset-0 size-full" source={`assets/images/mine/${name}.png`} fit="fill" alt={alt} />
)

/** The diamonds that the person has. Opens the top-up. */
export const BalanceCard = ({ mine }: { mine: MinePageController }) => {
  // Null until the balance is known, and the number is then left out; a balance of 0 is shown.
  const diamonds = mine.diamonds.value
  // Longer numbers get smaller type: 999,999 is drawn at 20 and 1,000,000 at 16. An unknown
  // balance counts as 0 here.
  const size = (diamonds ?? 0) < MILLION ? 20 : 16
  return (
    <AppButton class="h-scaled-70 w-scaled-136" onTap={mine.openTopup}>
      <Picture name="balance_bg" />
      <span class="absolute top-[calc(12*var(--scale))] left-[calc(12*var(--scale))] text-[length:calc(12*var(--scale))] leading-none text-[#27336d]/60">
        {tr('钻石')}
      </span>
      <span
        class="absolute top-[50%] left-[32.4%] font-number leading-none font-semibold text-[#27336d]"
        style={{ fontSize: `calc(${size} * var(--scale))` }}
      >
        {diamonds !== null && cappedCount(diamonds)}
      </span>
    </AppButton>
  )
}

/** How long the membership lasts, or how long ago it has ended. Opens the page to buy one. */
export const VipCard = ({ mine }: { mine: MinePageController }) => (
  <AppButton class="h-scaled-70 w-scaled-197" onTap={mine.openVip}>
    <Picture name="vip_bg" alt="VIP" />
    <span class="absolute top-[calc(12*var(--scale))] right-[calc(24*var(--scale))]">
      {mine.info.value && <VipState vip={mine.info.value.vip} />}
    </span>
  </AppButton>
)

function VipState({ vip }: { vip: MineVipModel | null }) {
  const distance = vip?.expireTimestamp ? timeDistanceText(vip.expireTimestamp) : ''
  // The discount picture stands in for a missing membership, an expiry of 0, one that is no valid
  // time, and one less than a second away, for which the distance is empty.
  if (!vip || !distance)
    return (
      <AppImage
        class="h-scaled-16 w-scaled-48"
        source="assets/images/mine/vip_discount.png"
        localizedAsset
        alt={tr('折扣')}
      />
    )
  // The same clock that `timeDistanceText` uses by default, so direction and distance agree. An
  // expiry 74 hours ahead gives "3天" and reads "剩余3天"; 74 hours ago, it reads "过期3天".
  const isAhead = vip.expireTimestamp >= minuteNow()
  const text = (isAhead ? tr('剩余#') : tr('过期#')).replace('#', distance)
  return (
    <span
      class={`block text-[length:calc(12*var(--scale))] leading-[calc(16*var(--scale))] ${isAhead ? 'text-accent' : 'text-muted'}`}
    >
      {text}
    </span>
  )
}
