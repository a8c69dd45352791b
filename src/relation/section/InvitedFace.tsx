import { tr } from '../../core/translations'
import type { UserInfoModel } from '../../models/user'
import { UserAvatar } from '../../ui/people/UserAvatar'

/** The avatar of somebody who was asked for a relation, and has not answered yet. */
export const InvitedFace = ({ user, size }: { user: UserInfoModel; size: number }) => (
  <span class="relative">
    <UserAvatar user={user} frameId={user.avatarFrameId} size={size} onTap={null} />
    <span class="absolute -bottom-6 left-1/2 -translate-x-1/2 rounded-8 bg-page/80 px-6 text-10 leading-16 whitespace-nowrap">
      {tr('邀请中')}
    </span>
  </span>
)
