/*
 * Draws who wrote a moment: the avatar, then the name with its tags and one button. A room, if
 * there is one to enter, decides where a tap on avatar or name leads. The button follows the
 * author or, once they are followed, greets them; on the person's own moment it is left out.
 */
import { isFlagOn } from '../../core/remoteFlags'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { AppButton } from '../../ui/AppButton'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { Nickname } from '../../ui/people/Nickname'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { AppImage } from '../../ui/picture/AppImage'
import { momentActions } from '../MomentActions'
import { GreetAuthorButton } from './GreetAuthorButton'

/** The author. A tap opens their page, or enters the room where they are. */
export function CardHead({ moment }: { moment: MomentModel }) {
  const { user, userId } = moment
  // Null while the flag is off, and empty for an author without room info. The live mark and the
  // target of `visit` both hang on this one value, so a marked avatar leads into the room and an
  // unmarked one to the person's page.
  const room = isFlagOn('is_switch') ? user?.roomInfo : null
  const visit = () => (room ? find('RoomManager').enterRoom(room.roomId, '动态头像框') : openPerson(userId, '广场'))
  // A fragment, since MomentCard lays out its children in a grid: the avatar fills the 72px column
  // and the header the wide one. A wrapper would put both into the narrow column.
  return (
    <>
      <div class="flex justify-center">
        <UserAvatar user={user} size={40} isLive={!!room} onTap={visit} />
      </div>
      <header class="flex min-h-40 items-center gap-8">
        <div class="flex min-w-0 flex-1 flex-col items-start gap-4">
          <div class="flex max-w-full flex-wrap items-center gap-x-6 gap-y-2">
            <AppButton class="max-w-full shrink text-start text-14 font-semibold" onTap={visit}>
              <Nickname name={user?.nickname} isVip={user?.isVip === 1} />
            </AppButton>
            {user && <GenderAgeTag gender={user.gender} birthday={user.birthday} />}
            {user && <UserBadgeRow user={{ isVip: user.isVip }} height={16} />}
          </div>
          {user?.isFriend && <FriendTag />}
        </div>
        {userId !== find('UserStore').userId && <FollowOrGreet moment={moment} />}
      </header>
    </>
  )
}

/**
 * Differs from the `FriendTag` in RoleTags, which takes its text as children and has no icon.
 */
const FriendTag = () => (
  <span class="flex h-16 items-center gap-2 rounded-8 bg-[#8ffca4]/10 pr-6 pl-2 text-10 font-medium text-[#8ffca4]">
    <AppImage source="assets/icons/tag_friend.png" width={14} height={14} />
    {tr('好友')}
  </span>
)

function FollowOrGreet({ moment }: { moment: MomentModel }) {
  if (find('FollowStatusStore').isFollowing(moment.userId)) {
    return <GreetAuthorButton userId={moment.userId} class="h-28 min-w-56 px-8" />
  }
  const follow = () => {
    trackEvent('click_square_page', { click_content: '动态关注' })
    // The tap does not wait for the request: its promise is dropped, so nothing here handles its
    // result.
    void momentActions().followAuthor(moment)
  }
  return (
    <AppButton
      class="h-28 min-w-56 rounded-14 border border-accent px-8 text-12 font-semibold text-accent"
      onTap={follow}
      takesOneTap
    >
      {tr('关注')}
    </AppButton>
  )
}
