/*
 * Requests for the intimacy settings and for the intimacy of two people. `IntimacyConfigService`
 * takes the first two as loaders of its lookup tables. The detail request leaves out `target_uid2`
 * when `otherId` is missing or 0.
 */
import { LevelIntimacyResModel, RelationshipConfigModel } from '../../models/intimacy'
import { IntimacyModel } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

export const fetchIntimacyLevels = () =>
  AppRequest.get('/api/intimacy/v1/level/settings', { as: LevelIntimacyResModel })

export const fetchRelationTypes = () =>
  AppRequest.getList('/api/intimacy/v1/relation/types', {
    listKey: 'relation_types',
    as: RelationshipConfigModel,
    whenAbsent: null,
  })

/** How close somebody is to the person, or to `otherId`. */
export const fetchIntimacyLevelDetail = (userId: number, otherId?: number) =>
  AppRequest.get('/api/intimacy/v1/level/detail', {
    queryParameters: { target_uid: userId, ...(otherId && { target_uid2: otherId }) },
    as: IntimacyModel,
  })
