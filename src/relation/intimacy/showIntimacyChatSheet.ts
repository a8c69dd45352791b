import { trackEvent } from '../../core/tracking'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import { applyForRelation } from '../apply/applyForRelation'
import { showRelationRequirementSheet } from '../apply/showRelationRequirementSheet'
import type { IntimacyActions } from './intimacyActions'

/** Opens the sheet with the intimacy level of two people, and does what was tapped there. */
export async function showIntimacyChatSheet(pair: Pair, { actions, openNook }: Options) {
  trackEvent('relation_level_page_show')
  const opening: LevelSheetOpening = { ...pair, canUpgrade: !!actions?.openGifts }
  const result = await openSheet<any, LevelSheetResult>('/intimacy_chat_sheet', levelSheet, opening)
  if (result?.to === 'upgrade') actions?.openGifts?.()
  if (result?.to === 'nook') await openNook(result.unionId)
  if (result?.to === 'require') await showRelationRequirementSheet(result.user.userId, actions)
  if (result?.to === 'apply') await applyForRelation(result.user, actions, '私聊亲密等级')
}

export interface Pair {
  userId: number
  /** Default: the person using the app. */
  otherId?: number
}

export interface LevelSheetOpening extends Pair {
  canUpgrade: boolean
}

/** What the sheet closes with: the button that was tapped. */
export type LevelSheetResult =
  { to: 'upgrade' } | { to: 'nook'; unionId: string } | { to: 'require' | 'apply'; user: UserInfoModel }

interface Options {
  /** Null when the person looks at two others. */
  actions: IntimacyActions | null
  openNook: (unionId: string) => unknown
}

const levelSheet = () => import('./IntimacyLevelSheet')
