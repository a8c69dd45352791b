import type { ProfileSectionInput } from '../../account/profileSections'
import { waysTo } from '../intimacy/Ways'
import { showRelationNookSheet } from '../nook/showRelationNookSheet'

/** Opens a nook from somebody's page. Whoever shares it with them gives there, without leaving the page. */
export function openNookOn({ userId, isOwn, openGiftPanel }: ProfileSectionInput, unionId: string) {
  const pageName = isOwn ? '我的页面' : '个人主页'
  const give = openGiftPanel && (() => openGiftPanel(pageName))
  return showRelationNookSheet(unionId, userId, pageName, (partner) =>
    waysTo(partner, partner === userId ? give : undefined),
  )
}
