import { trackEvent } from '../../core/tracking'
import { openSheet } from '../../ui/layers/open'

export interface NookOpening {
  unionId: string
  /** Who stands on the left. */
  userId: number
}

/** The place that two bound people share. Everybody may look. */
export function showRelationNookSheet(unionId: string, userId: number, enterType = '个人主页') {
  trackEvent('sweet_home_page_show', { enter_type: enterType })
  const opening: NookOpening = { unionId, userId }
  return openSheet('/relation_nook_sheet', () => import('./RelationNookSheet'), opening)
}
