import { trackEvent } from '../../core/tracking'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import { applyForRelation } from '../apply/applyForRelation'
import { showRelationRequirementSheet } from '../apply/showRelationRequirementSheet'
import type { Ways } from './Ways'

export interface Pair {
  userId: number
  /** Without one, it is the person who looks. */
  otherId?: number
}

export interface LevelSheetOpening extends Pair {
  canUpgrade: boolean
}

/** What was tapped there: it is done once the sheet has gone. */
export type LevelSheetEnd =
  { to: 'upgrade' } | { to: 'nook'; unionId: string } | { to: 'require' | 'apply'; user: UserInfoModel }

interface Leads {
  /** Null for who looks at the levels of others. */
  ways: Ways | null
  openNook: (unionId: string) => unknown
}

const levelSheet = () => import('./IntimacyLevelSheet')

/** How close two people are, what comes next, and what that takes. */
export async function showIntimacyChatSheet(pair: Pair, { ways, openNook }: Leads) {
  trackEvent('relation_level_page_show')
  const opening: LevelSheetOpening = { ...pair, canUpgrade: !!ways?.give }
  const end = await openSheet<any, LevelSheetEnd>('/intimacy_chat_sheet', levelSheet, opening)
  if (end?.to === 'upgrade') ways?.give?.()
  if (end?.to === 'nook') await openNook(end.unionId)
  if (end?.to === 'require') await showRelationRequirementSheet(end.user.userId, ways)
  if (end?.to === 'apply') await applyForRelation(end.user, ways, '私聊亲密等级')
}
