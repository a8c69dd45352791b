/*
 * Draws one person's row in a list of a room, with room at the end for whatever the list passes as
 * children. A tap on the row closes the sheet that holds the list and, after a short wait, opens
 * the person's card for the same room.
 */
import type { ComponentChildren } from 'preact'
import { find } from '../../core/services'
import type { RoomUser } from '../../models/room'
import { RoomRole } from '../../models/room'
import { OpenRow, RowLink } from '../../ui/list/OpenRow'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import type { RoomSheetController } from '../RoomSheetController'
import { showRoomPersonalSheet } from './RoomUserCard'

const SHEET_GONE_MS = 100

interface Props {
  user: RoomUser
  /** The sheet that lists them: it closes before their card opens. */
  from: RoomSheetController
  children?: ComponentChildren
}

/** Somebody in a list of a room. A tap on the face opens their page, anywhere else their card. */
export function MemberRow({ user, from: { sheet, room }, children }: Props) {
  const known = find('UserStore').cachedUserInfo(user.userId)
  // All three badge values come from one record, the cached one if there is any and the member
  // entry otherwise, so they are not mixed.
  const { level, isVip, medalIds } = known ?? user
  const openCard = () => {
    sheet.close()
    // The timer needs just the room and the id, so it still works when this row is gone. If the
    // room closes during the wait, showRoomPersonalSheet opens nothing.
    setTimeout(() => showRoomPersonalSheet(room, user.userId), SHEET_GONE_MS)
  }
  return (
    <OpenRow class="flex h-72 items-center gap-12 px-20" onOpen={openCard}>
      <UserAvatar user={user} frameId={user.avatarFrameId} size={48} scene="语音房头像点击" />
      <div class="flex min-w-0 flex-1 flex-col gap-4">
        <span class="flex items-center gap-6">
          <RowLink class="min-w-0">
            <Nickname isOneLine class="text-16 font-medium" name={user.nickname} isVip={user.isVip === 1} />
          </RowLink>
          <GenderAgeTag gender={user.gender} />
        </span>
        <UserBadgeRow user={{ level, isVip, medalIds, isAnchor: user.role === RoomRole.anchor }} />
      </div>
      {children}
    </OpenRow>
  )
}
