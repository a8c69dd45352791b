import { find } from '../../core/services'
import type { DressUp } from './dressUp'

/** What of a user's record earns badges. Numbers as the server writes them: 1 is yes. */
export interface Badged {
  level?: number | null
  isAnchor?: number | boolean
  isVip?: number | boolean
  medalIds?: readonly number[]
}

type Badge = { icon: string } | { level: number }

const VIP_MEDAL = 'assets/images/vip/medal.png'

/** The badges of a user, in their order. Without a level and VIP there are none, whatever medals are worn. */
export function buildUserBadges(
  { level = null, isAnchor, isVip, medalIds = [] }: Badged,
  dressUp: DressUp = find('DressUp'),
): Badge[] {
  if (level === null && !isVip) return []
  const icons = (...all: (string | null)[]) => all.filter((icon) => icon !== null).map((icon) => ({ icon }))
  return [
    ...icons(isAnchor ? dressUp.anchorMedalIcon : null, isVip ? VIP_MEDAL : null),
    ...(level === null ? [] : [{ level }]),
    ...icons(...medalIds.map(dressUp.findMedalIcon)),
  ]
}
