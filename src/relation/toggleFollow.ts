import { maybeShowRatingPrompt } from '../account/rating/ratingPrompts'
import { untracked } from '../core/reactive'
import { find } from '../core/services'
import { runAction } from '../ui/runAction'
import { followUser } from './relationApi'

/** Follows somebody, or unfollows them if their follow buttons show that they are followed. */
export async function toggleFollow(userId: number) {
  const isFollowing = !untracked(() => find('FollowStatusStore').isFollowing(userId))
  // `null`: the rating prompt also comes if this page is closed meanwhile.
  if (await runAction(null, () => followUser(userId, isFollowing), '请求失败')) void maybeShowRatingPrompt('关注用户')
}
