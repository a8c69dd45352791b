import type { ProfileSectionInput } from '../../account/profileSections'
import { intimacyActionsFor } from '../intimacy/intimacyActions'
import { showRelationNookSheet } from '../nook/showRelationNookSheet'

/** Opens a nook from somebody's page. Their partner can send gifts there without leaving the page. */
export function openNookFromProfile({ userId, isOwn, openGiftPanel }: ProfileSectionInput, unionId: string) {
  const pageName = isOwn ? '我的页面' : '个人主页'
  const openGifts = openGiftPanel && (() => openGiftPanel(pageName))
  return showRelationNookSheet(unionId, userId, pageName, (partner) =>
    intimacyActionsFor(partner, partner === userId ? openGifts : undefined),
  )
}
