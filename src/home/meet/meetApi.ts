/*
 * Holds the requests for people to meet, fate matches and the lookup by public ID, each with the
 * model its answer is read into.
 */
import { FateMatchingUserModel, HomeHandpickModel, SearchModel } from '../../models/meet'
import { AppRequest } from '../../net/AppRequest'

export const fetchRecommendedUsers = () =>
  AppRequest.getList('/api/v1/home/user/recommend', { listKey: 'users', as: HomeHandpickModel })

/**
 * Each call may use up a draw, even if the answer gets lost.
 */
export const fetchFateMatches = () =>
  AppRequest.getList('/api/v1/user/match', { as: FateMatchingUserModel, countsOnce: true, whenAbsent: null })

export const fetchPublicInfo = (publicId: string) =>
  AppRequest.get('/api/v1/user/public/info', { queryParameters: { public_id: publicId }, as: SearchModel })
