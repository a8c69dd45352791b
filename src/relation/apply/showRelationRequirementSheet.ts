import { openSheet } from '../../ui/layers/open'
import type { Ways } from '../intimacy/Ways'

export interface Requirement {
  userId: number
  ways: Ways | null
}

const requirementSheet = () => import('./RelationRequirementSheet')

/** They are not close enough yet: for what it would do, and how one comes closer. */
export async function showRelationRequirementSheet(userId: number, ways: Ways | null) {
  const requirement: Requirement = { userId, ways }
  const way = await openSheet<any, keyof Ways>('/relation_value_unavailable_sheet', requirementSheet, requirement)
  if (way) ways?.[way]?.()
}
