import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { CP_TYPE_ID, type RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import type { Ways } from '../intimacy/Ways'
import { checkApplication, type Verdict } from './checkApplication'
import { offerSeatToAsk } from './offerSeat'
import { showRelationRequirementSheet } from './showRelationRequirementSheet'

export interface RelationApplication {
  targetUser: UserInfoModel
  relationConfig: RelationshipConfigModel
}

export interface TypeChoice {
  type: RelationshipConfigModel
  verdict: Verdict
}

const choiceSheet = () => import('./RelationTypeChoiceSheet')

/** Asks what they want to be to each other, and leads on. Settles when the letter has gone or was laid aside. */
export async function applyForRelation(targetUser: UserInfoModel, ways: Ways | null, scene = '个人主页') {
  const choice = await openSheet<any, TypeChoice>('/relationship_apply_sheet', choiceSheet, { targetUser, scene })
  if (choice) await goOn(targetUser, choice, ways)
}

export async function applyForCpRelation(targetUser: UserInfoModel, ways: Ways | null) {
  const type = find('IntimacyConfigService').findRelationType(CP_TYPE_ID)
  if (type) await goOn(targetUser, { type, verdict: await checkApplication(targetUser, type) }, ways)
}

async function goOn(targetUser: UserInfoModel, { type, verdict }: TypeChoice, ways: Ways | null) {
  if (verdict.at === 'tooFar') return showRelationRequirementSheet(targetUser.userId, ways)
  const mayWrite = verdict.at === 'may' || (verdict.at === 'noSeat' && (await offerSeatToAsk(verdict.quote)))
  const application: RelationApplication = { targetUser, relationConfig: type }
  if (mayWrite) await navigateTo('/relationApply', { arguments: application })
}
