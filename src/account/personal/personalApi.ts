import { SocialCounts } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

/** How many moments, guardians and relations somebody has: the numbers on the tabs of their page. */
export const fetchSocialProfile = (userId: number) =>
  AppRequest.get('/api/v1/user/social_profile', { queryParameters: { target_uid: userId }, as: SocialCounts })
