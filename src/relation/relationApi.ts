import { find } from '../core/services'
import { UserInfoModel } from '../models/user'
import { AppRequest } from '../net/AppRequest'
import { changing } from '../net/changing'
import { fetchCursorPage } from '../net/fetchCursorPage'
import { whenDone } from '../net/whenDone'

const BLACK = '/api/v1/relation/black'
const FOLLOW = '/api/v1/relation/follow'

export const setUserBlocked = (userId: number, isBlack: boolean) =>
  whenDone(
    changing(
      'blocks',
      isBlack
        ? AppRequest.post(BLACK, { data: { user_id: userId }, countsOnce: '拉黑TA', replaces: `block ${userId}` })
        : AppRequest.delete(BLACK, {
            queryParameters: { user_id: userId },
            countsOnce: '解除拉黑',
            replaces: `block ${userId}`,
          }),
    ),
    () => find('UserStore').person(userId).change({ isBlack }),
  )

export const fetchBlacklist = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/blacklist', { listKey: 'black_list', as: UserInfoModel, after })

export const fetchFollowing = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/following', { listKey: 'following_list', as: UserInfoModel, after })

export const fetchFollowers = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/followers', { listKey: 'follower_list', as: UserInfoModel, after })

export const fetchFriends = (after: string | null) =>
  fetchCursorPage('/api/v1/relation/friends', { listKey: 'friends_list', as: UserInfoModel, after })

/** Follows somebody, or unfollows them. */
export const followUser = (userId: number, isFollowing: boolean) =>
  changing(
    'follows',
    isFollowing
      ? AppRequest.post(FOLLOW, { data: { user_id: userId }, countsOnce: '关注TA', replaces: `follow ${userId}` })
      : AppRequest.delete(FOLLOW, {
          queryParameters: { user_id: userId },
          countsOnce: '取消关注',
          replaces: `follow ${userId}`,
        }),
  )
