import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'
import type { Badged } from '../../ui/people/buildUserBadges'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { showRoomPersonalSheet } from '../people/RoomUserCard'
import type { RoomController } from '../RoomController'

interface Props {
  room: RoomController
  user: Badged & { userId: number; nickname: string; avatar: string; avatarFrameId?: number }
  /** What they say, under their name. */
  children: ComponentChildren
}

/** Who has written a row: their face, name and badges above it. A tap on them opens their card. */
export const SenderHeader = ({ room, user, children }: Props) => (
  <div class="flex flex-col items-start">
    <AppButton class="max-w-full gap-8 [--touch:32px]" onTap={() => showRoomPersonalSheet(room, user.userId)}>
      <UserAvatar user={user} frameId={user.avatarFrameId} size={24} onTap={null} />
      <Nickname isOneLine class="max-w-134 text-14 text-[#9aa8cc]" name={user.nickname} isVip={!!user.isVip} />
    </AppButton>
    <div class="flex w-full flex-col items-start gap-4 pt-3 pl-32">
      <UserBadgeRow user={user} />
      {children}
    </div>
  </div>
)
