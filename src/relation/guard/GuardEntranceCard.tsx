/*
 * Draws the row of top guardians on a personal page, with ways to the full ranking and to the gift
 * panel. The owner's section input decides whether gifts can be sent from here, and the number of
 * guardians decides between the invitation and the avatars. Tapping an avatar swaps the open
 * personal page for the guardian's.
 */
import type { ProfileSectionInput } from '../../account/profileSections'
import { closeRoute, navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { GuardFrame } from './GuardFrame'

interface Props {
  owner: ProfileSectionInput
  guardians: readonly UserInfoModel[]
}

/** Opens a guardian's page in place of the personal page that is open below. */
export function openGuardian(userId: number) {
  // Closed before the next page opens, so that walking from guardian to guardian does not pile up
  // personal pages.
  closeRoute('/personal')
  openPerson(userId, '守护榜')
}

/** The top guardians on somebody's page: who has given them most. Leads to the whole ranking. */
export function GuardEntranceCard({ owner: { userId, isOwn, openGiftPanel }, guardians }: Props) {
  // Falsy when the owner's input brings no gift panel, and then every button for sending gifts is
  // left out.
  const guard = openGiftPanel && (() => openGiftPanel('个人主页【守护一下】点击'))
  // The id travels as text and `GuardRankController` parses it back; the scene ends up in its
  // tracking event.
  const openRank = () =>
    navigateTo('/guardRank', { parameters: { uid: String(userId), scene: isOwn ? '我的页面' : '个人主页' } })
  // With no guardians and a gift panel, the header button sends a gift instead of opening the
  // ranking. With neither, only the header and its link to the ranking remain.
  const isEmpty = guardians.length === 0
  return (
    <section class="pb-14">
      <header class="flex h-32 items-center justify-between px-20 text-14">
        {tr('守护榜')}
        {isEmpty && guard ? (
          <AppButton class="h-32 gap-4 text-12 text-[#ff87c5]" onTap={guard}>
            <Gift />
            {tr('守护ta吧')}
          </AppButton>
        ) : (
          <AppButton class="h-32 gap-6 text-12 text-white/60" onTap={openRank}>
            {tr('查看全部')}
            <AppImage source="assets/icons/party_state_arrow.png" width={10} height={10} color="#ffffff99" />
          </AppButton>
        )}
      </header>
      {isEmpty ? (
        guard && (
          <AppButton
            class="mx-20 mt-14 mb-6 h-56 w-[calc(100%-40px)] rounded-28 bg-[#ff87c5]/10 text-14 text-white/80"
            onTap={guard}
          >
            {tr('快来成为ta的第一个守护吧~')}
          </AppButton>
        )
      ) : (
        <div class="scroll-row mt-8 flex gap-10 px-20 pb-4">
          {guardians.map((guardian, at) => (
            <GuardFrame key={guardian.userId} place={at + 1} size={64}>
              <UserAvatar user={guardian} size={52} onTap={() => openGuardian(guardian.userId)} />
            </GuardFrame>
          ))}
          {guard && (
            <AppButton class="size-64 shrink-0" onTap={guard}>
              <span class="flex size-56 flex-col items-center justify-center gap-4 rounded-full bg-[#ff87c5]/10 text-10 text-[#ff87c5]">
                <Gift />
                {tr('守护ta')}
              </span>
            </AppButton>
          )}
        </div>
      )}
    </section>
  )
}

const Gift = () => <AppImage source="assets/images/guard/entrance_gift.png" width={16} height={16} />
