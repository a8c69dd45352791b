import { AppImage } from '../picture/AppImage'
import { type Badged, buildUserBadges } from './buildUserBadges'
import { LevelBadge } from './LevelBadge'

interface Props {
  /** A user's record, or the part of it that should show: `{ isVip: user.isVip }`. */
  user: Badged
  height?: number
}

/** What somebody has earned or wears beside their name. Takes no space when there is nothing. */
export function UserBadgeRow({ user, height = 20 }: Props) {
  const badges = buildUserBadges(user)
  if (badges.length === 0) return null
  return (
    <span class="flex flex-wrap items-center gap-x-6 gap-y-1">
      {badges.map((badge, at) =>
        'level' in badge ? (
          <LevelBadge key="level" level={badge.level} height={height} />
        ) : (
          <AppImage key={at} source={badge.icon} height={height} />
        ),
      )}
    </span>
  )
}
