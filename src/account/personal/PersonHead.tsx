/*
 * Draws the top of a person's page: the avatar, then a row with name and badges, then one with
 * gender, id and constellation. A handle comes first in the section and passes swipes and taps to
 * the photos, while the avatar has its own tap. All values come from the page's controller, and
 * the signals read while drawing bring changes in by themselves.
 */
import { tr } from '../../core/translations'
import { PersonalCpFloatingView } from '../../relation/section/PersonalCpFloatingView'
import { SwipeHandle } from '../../ui/carousel/SwipeHandle'
import { ConstellationTag } from '../../ui/people/ConstellationTag'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { UserIdChip } from '../../ui/people/UserIdChip'
import type { PersonalPageController } from './PersonalPageController'

/** Avatar, name and badges, over the photos. Empty rows keep their height, so that nothing jumps. */
export function PersonHead({ person }: { person: PersonalPageController }) {
  // Null while nothing is known of the person: avatar and name are then drawn without data and the
  // heading is labelled as loading, while badges and tags wait. Further down, gender is compared
  // with 0 because a bare 0 before `&&` would be drawn as text.
  const user = person.user.value
  return (
    <section class="relative flex shrink-0 flex-col items-start gap-8 px-20 pt-[calc(72*var(--scale))] pb-16">
      <SwipeHandle carousel={person.photos} label={tr('查看照片')} onTap={person.photos.open} />
      <div class="relative">
        {!person.isOwn && (
          <span class="absolute top-16 left-24">
            <PersonalCpFloatingView owner={person.sections.owner} />
          </span>
        )}
        <span class="relative flex rounded-full" data-hero={person.photos.avatarTag}>
          <UserAvatar user={user} frameId={user?.avatarFrameId} size={80} onTap={person.photos.openAvatar} />
          {person.isOnline.value && <OnlineDot />}
        </span>
      </div>
      <div class="relative flex min-h-28 max-w-full flex-wrap items-center gap-x-8 gap-y-4">
        <h1 class="max-w-full text-wrap" aria-label={user ? undefined : tr('加载中')}>
          <Nickname class="text-20 font-semibold" name={user?.nickname} isVip={user?.isVip === 1} />
        </h1>
        {user && <UserBadgeRow user={user} />}
      </div>
      <div class="relative flex min-h-16 items-center gap-12 large:flex-wrap">
        {user && (
          <>
            {user.gender > 0 && <GenderAgeTag gender={user.gender} birthday={user.birthday} />}
            <UserIdChip publicId={user.publicId} />
            <ConstellationTag birthday={user.birthday} class="text-11 font-semibold text-white/90" />
          </>
        )}
      </div>
    </section>
  )
}

/**
 * An empty span says nothing to a screen reader, hence the role and the label.
 */
const OnlineDot = () => (
  <span
    class="absolute bottom-8 left-62 size-10 rounded-full border border-page bg-[#8ffca4]"
    role="img"
    aria-label={tr('在线')}
  />
)
