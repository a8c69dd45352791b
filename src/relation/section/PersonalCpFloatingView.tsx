/*
 * Draws a small badge with the ring, the intimacy value and the partner's face, and opens the nook
 * on a tap. It loads nothing itself: it reads the seenRelations entry of the owner, which
 * RelationSectionController uses too, and appears when that entry holds a CP.
 */
import type { ProfileSectionInput } from '../../account/profileSections'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { StrokedText } from '../../ui/StrokedText'
import { findRing } from '../intimacy/relationTypes'
import { openNookFromProfile } from './openNookFromProfile'
import { seenRelations } from './seenRelations'

/** Somebody's CP, at the top of their page. It floats: nothing moves when it appears. */
export function PersonalCpFloatingView({ owner }: { owner: ProfileSectionInput }) {
  const cp = seenRelations(owner.userId).cp.value
  // Covers both a person without a CP and relations that have not been loaded yet.
  if (!cp) return null
  const open = () => {
    trackEvent('user_page_cp_floating')
    // Not awaited, so the tap handler returns while the nook is still opening.
    void openNookFromProfile(owner, cp.relationUnionId)
  }
  // The number is intimacyVal, not the level that CpCard shows. If findRing finds nothing, the
  // badge appears without a ring picture.
  return (
    <AppButton
      class="appearing h-57 w-171 justify-end gap-6 pr-8"
      label={`${tr('CP关系')} ${cp.intimacyVal}`}
      onTap={open}
    >
      <AppImage
        class="absolute inset-0"
        source="assets/images/relationship/personal_avatar_bg.png"
        width={171}
        height={57}
      />
      <span class="relative flex flex-col items-center">
        <AppImage source={findRing(cp.propId)?.icon} width={44} height={44} />
        <span class="absolute -bottom-4 font-number text-11 font-bold">
          <StrokedText text={String(cp.intimacyVal)} color="#fff" strokeColor="#b8437f" />
        </span>
      </span>
      <span class="relative">
        <UserAvatar user={cp.user} frameId={cp.user.avatarFrameId} size={40} borderWidth={1} onTap={null} />
      </span>
    </AppButton>
  )
}
