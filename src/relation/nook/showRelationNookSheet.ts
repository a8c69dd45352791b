import { uncoverPage } from '../../core/navigation'
import { fetchAhead } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { UserInfoModel } from '../../models/user'
import { openSheet } from '../../ui/layers/open'
import { type Pair, showIntimacyChatSheet } from '../intimacy/showIntimacyChatSheet'
import { findType } from '../intimacy/typeLook'
import { type Ways, waysTo } from '../intimacy/Ways'
import { showRelationReleaseSheet } from './showRelationReleaseSheet'

/** What was asked for there: the levels of the two, or to part. */
export type NookEnd = Required<Pair> | { partner: UserInfoModel; typeId: number }

export interface NookOpening {
  unionId: string
  /** Who stands on the left. */
  userId: number
}

const nookSheet = () => import('./RelationNookSheet')
/** Somebody may soon want to look at one. */
export const prepareNook = () => fetchAhead(nookSheet)

/** The place that two bound people share. Everybody may look. From there one comes to their levels, and back. */
export async function showRelationNookSheet(
  unionId: string,
  userId: number,
  enterType = '个人主页',
  waysOf: (partner: number) => Ways = waysTo,
): Promise<void> {
  trackEvent('sweet_home_page_show', { enter_type: enterType })
  const opening: NookOpening = { unionId, userId }
  const end = await openSheet<any, NookEnd>('/relation_nook_sheet', nookSheet, opening)
  if (!end) return
  if ('partner' in end) {
    uncoverPage() // a letter that says how happy the two are may have led here
    const type = findType(end.typeId)
    if (type) await showRelationReleaseSheet(end.partner, type, unionId)
    return
  }
  const pair = end
  const me = find('UserStore').userId
  const partner = pair.userId === me ? pair.otherId : pair.otherId === me ? pair.userId : null
  await showIntimacyChatSheet(pair, {
    ways: partner ? waysOf(partner) : null,
    openNook: (id) => showRelationNookSheet(id, userId, enterType, waysOf),
  })
}
