/*
 * Two reads from the server about the guardians of one person: the people themselves as a list,
 * and their ranking as a single model.
 */
import { GuardRankModel } from '../../models/guard'
import { UserInfoModel } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

export const fetchGuardians = (userId: number) =>
  AppRequest.getList('/api/v1/guardian/info', {
    queryParameters: { target_uid: userId },
    listKey: 'guardian_list',
    as: UserInfoModel,
  })

export const fetchGuardRank = (userId: number) =>
  AppRequest.get('/api/v1/gift/guardian/billboard', { queryParameters: { target_uid: userId }, as: GuardRankModel })
