import { find } from '../core/services'
import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'
import { toggleFollow } from './toggleFollow'

/** Shows whether the person follows somebody, and changes it. `class` sets its size: `h-48 w-104 rounded-16 text-16` */
export function FollowButton({ userId, class: look = '' }: { userId: number; class?: string }) {
  const isFollowing = find('FollowStatusStore').isFollowing(userId)
  const colours = isFollowing ? 'border border-soft bg-page text-soft' : 'bg-white text-page'
  return (
    <AppButton class={`font-semibold ${colours} ${look}`} onTap={() => toggleFollow(userId)} takesOneTap>
      {isFollowing ? tr('已关注') : tr('关注')}
    </AppButton>
  )
}
