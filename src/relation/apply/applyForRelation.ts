import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { CP_TYPE_ID, type RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import { mayApply } from './mayApply'

export interface RelationApplication {
  targetUser: UserInfoModel
  relationConfig: RelationshipConfigModel
}

const writeLetter = (application: RelationApplication) => navigateTo('/relationApply', { arguments: application })

/** Asks what they want to be to each other, and leads to the letter. Settles when that has gone or was laid aside. */
export async function applyForRelation(targetUser: UserInfoModel, scene = '个人主页') {
  const relationConfig = await openSheet<unknown, RelationshipConfigModel>(
    '/relationship_apply_sheet',
    () => import('./RelationTypeChoiceSheet'),
    { targetUser, scene },
  )
  if (relationConfig) await writeLetter({ targetUser, relationConfig })
}

export async function applyForCpRelation(targetUser: UserInfoModel) {
  const relationConfig = find('IntimacyConfigService').findRelationType(CP_TYPE_ID)
  if (relationConfig && (await mayApply(targetUser, relationConfig))) await writeLetter({ targetUser, relationConfig })
}
