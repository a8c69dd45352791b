import type { RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { runAction } from '../../ui/runAction'
import { fetchRelationApplyCheck } from './applyApi'

/** What two people may be to each other: the server knows. Where they may not, the person reads why. */
export const mayApply = async (targetUser: UserInfoModel, type: RelationshipConfigModel) =>
  (await runAction(null, () => fetchRelationApplyCheck(targetUser.userId, type.id))) !== null
