import { uncoverPage } from '../../core/navigation'
import { preloadScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import { type IntimacyActions, intimacyActionsFor } from '../intimacy/intimacyActions'
import { findRelationType } from '../intimacy/relationTypes'
import { type Pair, showIntimacyChatSheet } from '../intimacy/showIntimacyChatSheet'
import { showRelationReleaseSheet } from './showRelationReleaseSheet'

/** What the sheet closes with: the pair whose levels to show, or the partner whom to leave. */
export type NookResult = Required<Pair> | { partner: UserInfoModel; typeId: number }

export interface NookOpening {
  unionId: string
  /** Who is shown on the left. */
  userId: number
}

const nookSheet = () => import('./RelationNookSheet')
/** Fetches the code of the sheet ahead. */
export const preloadNookSheet = () => preloadScreen(nookSheet)

/** Opens the nook that two people in a relation share. Everybody may look. It leads to their levels, and back. */
export async function showRelationNookSheet(
  unionId: string,
  userId: number,
  enterType = '个人主页',
  actionsFor: (partner: number) => IntimacyActions = intimacyActionsFor,
): Promise<void> {
  trackEvent('sweet_home_page_show', { enter_type: enterType })
  const opening: NookOpening = { unionId, userId }
  const result = await openSheet<any, NookResult>('/relation_nook_sheet', nookSheet, opening)
  if (!result) return
  if ('partner' in result) {
    uncoverPage() // the nook may have been opened from a letter that congratulates the two
    const type = findRelationType(result.typeId)
    if (type) await showRelationReleaseSheet(result.partner, type, unionId)
    return
  }
  const pair = result
  const me = find('UserStore').userId
  const partner = pair.userId === me ? pair.otherId : pair.otherId === me ? pair.userId : null
  await showIntimacyChatSheet(pair, {
    actions: partner ? actionsFor(partner) : null,
    openNook: (id) => showRelationNookSheet(id, userId, enterType, actionsFor),
  })
}
