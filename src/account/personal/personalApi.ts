import { SocialCounts } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

export const fetchSocialProfile = (userId: number) =>
  AppRequest.get('/api/v1/user/social_profile', { queryParameters: { target_uid: userId }, as: SocialCounts })
