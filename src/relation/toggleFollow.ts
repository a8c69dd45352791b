import { fetchUserDetail } from '../account/accountApi'
import { maybeShowRatingPrompt } from '../account/rating/ratingPrompts'
import { untracked } from '../core/reactive'
import { find } from '../core/services'
import { runAction } from '../ui/runAction'
import { followUser } from './relationApi'

/** Follows somebody, or unfollows them if their follow buttons show that they are followed. */
export async function toggleFollow(userId: number) {
  const follows = find('FollowStatusStore')
  const isFollowing = !untracked(() => follows.isFollowing(userId))
  const request = async () => {
    const answer = await followUser(userId, isFollowing)
    // This request updates the buttons.
    if (answer.status === 'unclear') void fetchUserDetail(userId)
    return answer
  }
  // `null`: the buttons on other pages have to change even if this page is closed meanwhile.
  if (!(await runAction(null, request, '请求失败'))) return
  follows.setFollowing(userId, isFollowing)
  void maybeShowRatingPrompt('关注用户')
}
