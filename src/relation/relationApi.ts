/*
 * Sends blocks and follows to the server, and fetches the lists of people that belong to them page
 * by page. Local state changes once a request is done and not before, so what the app shows does
 * not run ahead of the server.
 */
import { find } from '../core/services'
import { tellChanged } from '../core/upToDate'
import { UserInfoModel } from '../models/user'
import { AppRequest } from '../net/AppRequest'
import { fetchCursorPage } from '../net/fetchCursorPage'
import { thenRefresh } from '../net/thenRefresh'
import { whenDone } from '../net/whenDone'

const BLACK = '/api/v1/relation/black'
const FOLLOW = '/api/v1/relation/follow'

export function setUserBlocked(userId: number, isBlack: boolean) {
  const data = { user_id: userId }
  // Blocking and unblocking share this key, 'block 42' for user 42 both ways. Follow requests for
  // the same person have a key of their own.
  const replaces = `block ${userId}`
  const request = isBlack
    ? AppRequest.post(BLACK, { data, countsOnce: '拉黑TA', replaces })
    : // Some servers read the address, others the body.
      AppRequest.delete(BLACK, { data, queryParameters: data, countsOnce: '解除拉黑', replaces })
  return whenDone(thenRefresh('blocks', request), () => find('UserStore').person(userId).change({ isBlack }))
}

/**
 * The cursor in after says where to go on; null means that there is none yet, as for a first page.
 */
export const fetchBlacklist = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/blacklist', { listKey: 'black_list', as: UserInfoModel, after })

export const fetchFollowing = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/following', { listKey: 'following_list', as: UserInfoModel, after })

export const fetchFollowers = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/followers', { listKey: 'follower_list', as: UserInfoModel, after })

export const fetchFriends = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/friends', { listKey: 'friends_list', as: UserInfoModel, after })

/** Follows somebody, or unfollows them. All follow buttons show it once it is done. */
export function followUser(userId: number, isFollowing: boolean) {
  const replaces = `follow ${userId}`
  // Unlike unblocking, unfollowing sends the id in the query alone.
  const request = isFollowing
    ? AppRequest.post(FOLLOW, { data: { user_id: userId }, countsOnce: '关注TA', replaces })
    : AppRequest.delete(FOLLOW, { queryParameters: { user_id: userId }, countsOnce: '取消关注', replaces })
  return whenDone(request, () => {
    // The store changes before 'follows' is announced, so whoever reacts to it already finds the
    // new status.
    find('FollowStatusStore').setFollowing(userId, isFollowing)
    tellChanged('follows')
  })
}
