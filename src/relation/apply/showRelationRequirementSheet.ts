import { openSheet } from '../../ui/layers/open'
import type { IntimacyActions } from '../intimacy/intimacyActions'

export interface Requirement {
  userId: number
  actions: IntimacyActions | null
}

const requirementSheet = () => import('./RelationRequirementSheet')

/** Says that the two are not close enough for a relation yet, and offers to chat or to send a gift. */
export async function showRelationRequirementSheet(userId: number, actions: IntimacyActions | null) {
  const requirement: Requirement = { userId, actions }
  const chosen = await openSheet<any, keyof IntimacyActions>(
    '/relation_value_unavailable_sheet',
    requirementSheet,
    requirement,
  )
  if (chosen) actions?.[chosen]?.()
}
