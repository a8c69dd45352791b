/*
 * Draws the CP card of the relation tab: the person on the left, the ring and the days in the
 * middle, the partner's place on the right. Values come from the section controller. With a CP, a
 * button behind the content covers the whole card and opens the nook. The heading and the grid let
 * taps through to it by pointer-events-none, and PartnerPlace switches them on again for its own
 * buttons.
 */
import { tr } from '../../core/translations'
import type { RsInfoModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { showRelationExplainSheet } from '../explain/showExplainSheets'
import { findRing } from '../intimacy/relationTypes'
import { wholeDays } from '../intimacy/wholeDays'
import { InvitedFace } from './InvitedFace'
import type { RelationSectionController } from './RelationSectionController'

/**
 * Shared by the avatars and the ring, so that the three columns line up.
 */
const FACE = 64

/** Somebody's CP; without one, the person who was asked to become it, or a button to apply. */
export function CpCard({ section }: { section: RelationSectionController }) {
  // Null drops the nook button. A CP at level 0 gets the same heading as none, since the level is
  // tested for truth. Between shows at least 1 day, also when wholeDays gives 0.
  const cp = section.cp.value
  return (
    <section
      class="relative rounded-20 bg-linear-to-br from-[#5a2348] to-[#33204f] px-16 pt-14 pb-16"
      aria-label={tr('CP关系')}
    >
      {cp && (
        <AppButton
          class="absolute inset-0 rounded-20"
          label={tr('去亲密小窝')}
          onTap={() => section.openNook(cp.relationUnionId)}
        />
      )}
      <h2 class="pointer-events-none relative mx-auto w-fit rounded-11 bg-white/10 px-12 font-number text-12 leading-22 font-semibold text-[#ffb5d8]">
        {cp?.intimacyLevel ? `${tr('CP')} Lv.${cp.intimacyLevel}` : tr('Pelmo CP')}
      </h2>
      <span class="absolute top-4 right-4">
        <ImageButton source="assets/icons/sayhi_help.png" label={tr('说明')} onTap={showRelationExplainSheet} />
      </span>
      {/* As high with a partner as without: the seats below stay where they are. */}
      <div class="pointer-events-none relative mt-10 grid h-96 grid-cols-[minmax(0,1fr)_minmax(33%,auto)_minmax(0,1fr)] items-start gap-x-8 *:justify-self-center">
        <Person user={section.user.value} />
        <Between cp={cp} />
        <PartnerPlace section={section} />
      </div>
    </section>
  )
}

/**
 * InvitedFace needs a user, so isAsked has no effect while the user is null; UserAvatar is drawn
 * then.
 */
const Person = ({ user, isAsked }: { user: UserInfoModel | null; isAsked?: boolean }) => (
  <div class="flex w-full flex-col items-center gap-8 text-center text-12">
    {user && isAsked ? (
      <InvitedFace user={user} size={FACE} />
    ) : (
      <UserAvatar user={user} frameId={user?.avatarFrameId} size={FACE} onTap={null} />
    )}
    <p dir="auto" class="w-full truncate font-medium">
      {user?.nickname}
    </p>
  </div>
)

/** The ring between the two, and for how many days they have been together. */
const Between = ({ cp }: { cp: RsInfoModel | null }) => (
  <div class="flex flex-col items-center gap-8">
    <AppImage
      source={(cp && findRing(cp.propId)?.icon) || 'assets/images/relationship/personal_bg_heart.png'}
      width={FACE}
      height={FACE}
    />
    {cp && (
      <p class="text-12 whitespace-nowrap text-white/80">
        {tr('相恋')} <b class="font-number text-16 text-[#ffb5d8]">{Math.max(1, wholeDays(cp.startTime))}</b> {tr('天')}
      </p>
    )}
  </div>
)

/**
 * A CP comes before an open request. The CP's place is not a button, so a tap on it reaches the
 * nook button behind.
 */
function PartnerPlace({ section }: { section: RelationSectionController }) {
  const [cp, asked] = [section.cp.value, section.askedCp.value]
  if (cp) return <Person user={cp.user} />
  if (asked) {
    // Leads to the page of the person who was asked, not to a nook.
    const visit = () => openPerson(asked.user.userId, '个人主页亲密关系头像点击')
    return (
      <AppButton class="pointer-events-auto w-full" onTap={visit}>
        <Person user={asked.user} isAsked />
      </AppButton>
    )
  }
  // The label and applyForCp both go by isOwn: on their own page people first choose whom to ask,
  // elsewhere the owner of the page is asked.
  return (
    <AppButton class="pointer-events-auto flex-col gap-8 text-12 font-medium" onTap={section.applyForCp}>
      <FreePlace />
      {section.owner.isOwn ? tr('邀请CP') : tr('申请CP')}
    </AppButton>
  )
}

/**
 * Repeats the number of FACE in its class, so both must change together, or the plus would differ
 * in size from the face that takes its place.
 */
const FreePlace = () => (
  <span class="grid size-64 place-items-center rounded-full border border-dashed border-white/40 bg-white/10 text-28 font-light">
    +
  </span>
)
