/*
 * Takes a person from wanting a relation to the page where the application is written. The general
 * way opens a sheet that returns a type and a verdict; the CP way looks the type up and runs the
 * check itself. Both then meet in `continueWith`, which turns the verdict into the next step.
 */
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { CP_TYPE_ID, type RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import type { IntimacyActions } from '../intimacy/intimacyActions'
import { checkApplication, type Verdict } from './checkApplication'
import { offerSeatForApplication } from './offerSeat'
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

/** Lets the person choose a relation and write the letter that asks for it. Settles once that is sent or closed. */
export async function applyForRelation(targetUser: UserInfoModel, actions: IntimacyActions | null, scene = '个人主页') {
  const choice = await openSheet<any, TypeChoice>('/relationship_apply_sheet', choiceSheet, { targetUser, scene })
  if (choice) await continueWith(targetUser, choice, actions)
}

/** The same for a CP relation, without the choice. */
export async function applyForCpRelation(targetUser: UserInfoModel, actions: IntimacyActions | null) {
  // If the configuration does not know the CP type, nothing happens: no check, no message.
  const type = find('IntimacyConfigService').findRelationType(CP_TYPE_ID)
  if (type) await continueWith(targetUser, { type, verdict: await checkApplication(targetUser, type) }, actions)
}

async function continueWith(targetUser: UserInfoModel, { type, verdict }: TypeChoice, actions: IntimacyActions | null) {
  if (verdict.at === 'notCloseEnough') return showRelationRequirementSheet(targetUser.userId, actions)
  // The seat is offered only for `noSeat`, and a purchase leads straight on without a second
  // check. `hasCp` and `refused` end here in silence, because their toasts have been shown.
  const mayWrite =
    verdict.at === 'allowed' ||
    (verdict.at === 'noSeat' && (await offerSeatForApplication(targetUser.userId, verdict.quote)))
  const application: RelationApplication = { targetUser, relationConfig: type }
  if (mayWrite) await navigateTo('/relationApply', { arguments: application })
}
