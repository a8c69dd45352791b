/*
 * Shows who wrote the moment, between the way back and the buttons for greeting and for more. It
 * is drawn before the record has come too, so that one can leave at once. Until then the name is
 * empty, with a label for screen readers in its place, and the greeting is left out.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { BackButton } from '../../ui/AppNavBar'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { GreetAuthorButton } from '../card/GreetAuthorButton'
import type { MomentDetailController } from './MomentDetailController'

/** The author, above the moment. It scrolls with the text. */
export function MomentHeader({ detail }: { detail: MomentDetailController }) {
  const { value: moment } = detail.moment
  const user = moment?.user ?? null
  const room = user?.roomInfo
  // An author who has a room is visited there, others through `openPerson`. The `user!` holds
  // because the avatar gets `visit` only when there is a user.
  const visit = () =>
    room ? find('RoomManager').enterRoom(room.roomId, '动态详情主播头像') : openPerson(user!.userId, DETAIL_SCENE)
  return (
    <header class="shrink-0 pt-safe">
      <div class="flex h-56 items-center gap-8 pr-10 pl-6">
        <BackButton />
        <UserAvatar user={user} size={40} isLive={!!room} isCalm onTap={user && visit} />
        <div class="min-w-0 flex-1">
          <h1 dir="auto" class="truncate text-14 font-semibold" aria-label={user ? undefined : tr('加载中')}>
            {user?.nickname}
          </h1>
          {detail.isOnline.value && <Online />}
        </div>
        {moment && <GreetAuthorButton userId={moment.userId} class="h-28 min-w-56 px-8" />}
        <ImageButton source="assets/icons/nav_more.png" label={tr('更多')} onTap={detail.openMore.value} />
      </div>
    </header>
  )
}

/** Names this page in the statistics of what is opened from it. */
export const DETAIL_SCENE = '动态详情'

const Online = () => (
  <p class="flex items-center gap-4 text-12 text-white/60">
    <span class="size-6 rounded-full bg-[#8ffca4]" />
    {tr('在线')}
  </p>
)
