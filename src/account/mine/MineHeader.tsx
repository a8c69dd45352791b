/*
 * Builds the upper part of the own page from the `info` of `MinePageController`, which may still
 * be empty when the page opens. Avatar, name, id and counts are therefore laid out at once and
 * filled in when the values arrive. The entrances and the two cards come from their own files and
 * get the same controller, so that all parts show the same state.
 */
import { cappedCount } from '../../core/cappedCount'
import { minuteNow } from '../../core/minuteClock'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { copyText } from '../../ui/copyText'
import { LevelBadge } from '../../ui/people/LevelBadge'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserIdChip } from '../../ui/people/UserIdChip'
import { BalanceCard, VipCard } from './MineCards'
import { MineEntrances } from './MineEntrances'
import type { MinePageController } from './MinePageController'

/** The top of the own page, which scrolls away: profile, entrances, balance and membership. */
export const MineHeader = ({ mine }: { mine: MinePageController }) => (
  <section class="mine-fading shrink-0 px-[calc(20*var(--scale))] pt-13">
    <div class="flex gap-20">
      <OwnAvatar mine={mine} />
      <Identity mine={mine} />
    </div>
    <MineEntrances mine={mine} />
    <div class="mt-20 flex gap-[calc(2*var(--scale))]">
      <BalanceCard mine={mine} />
      <VipCard mine={mine} />
    </div>
    <hr class="mt-20 border-white/10" />
  </section>
)

/**
 * Draws without a profile too: `UserAvatar` is then given no user and no frame. The padding of the
 * edit button lies above and to the left of its icon, which widens the area to tap while the icon
 * stays in the corner.
 */
const OwnAvatar = ({ mine }: { mine: MinePageController }) => {
  const info = mine.info.value
  // The page's `Backdrop` asks for the same avatar at 88 by 88. Change both sizes together, or the
  // picture is loaded twice.
  return (
    <div class="relative flex shrink-0 self-start">
      <UserAvatar user={info} frameId={info?.avatarFrameId} size={88} scene="我的页面头像" />
      <span class="absolute right-0 bottom-0">
        <ImageButton
          class="pt-6 pl-6"
          source="assets/icons/avatar_edit.png"
          label={tr('更换头像')}
          onTap={mine.changeAvatar}
        />
      </span>
    </div>
  )
}

/** Its rows have their heights before there is something in them: what stands below would move. */
const Identity = ({ mine }: { mine: MinePageController }) => {
  // Empty until the profile is known. The copy button waits for it, since it needs the id to copy.
  // The level is compared with null, not tested for truth, so that level 0 still gets its badge;
  // in the same way `Count` leaves an undefined number blank but shows 0.
  const info = mine.info.value
  // `min-w-0` lets this column shrink beside the avatar, which keeps its size, so that a long
  // nickname wraps instead of pushing the row wider.
  return (
    <div class="flex min-w-0 flex-1 flex-col items-start justify-center gap-5">
      <h1 class="min-h-30 max-w-full text-wrap" aria-label={info ? undefined : tr('加载中')}>
        <Nickname class="text-20 font-bold" name={info?.nickname} isVip={info?.isVipActive(minuteNow())} />
      </h1>
      <div class="flex min-h-22 items-center gap-8">
        <span class="flex items-center gap-4">
          <UserIdChip publicId={info?.publicId} height={14} />
          {info && (
            <ImageButton
              source="assets/icons/copy.png"
              class=""
              imageSize={14}
              label={tr('复制')}
              onTap={() => copyText(info.publicId)}
            />
          )}
        </span>
        {info?.level != null && <LevelBadge level={info.level} />}
      </div>
      <AppButton onTap={mine.openFollowers}>
        <span class="flex flex-wrap gap-x-24 gap-y-2">
          <Count of={info?.followingCount} label={tr('关注 ')} />
          <Count of={info?.fansCount} label={tr('粉丝')} />
        </span>
      </AppButton>
    </div>
  )
}

/** Until the number is known, its place stays empty. */
const Count = ({ of: count, label }: { of?: number; label: string }) => (
  <span class="flex h-22 items-baseline gap-8 text-14 text-[#9d9da0]">
    <span class="min-w-9 font-number font-semibold text-white italic">{count !== undefined && cappedCount(count)}</span>
    {label}
  </span>
)
