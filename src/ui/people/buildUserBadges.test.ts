import { expect, test } from 'vitest'
import { type Badged, buildUserBadges } from './buildUserBadges'

const dressUp = {
  findAvatarFrameIcon: () => null,
  findChatBubble: () => null,
  findIntimateRelationProp: () => null,
  // Knows only 1 to 3, so the ids 0, 99 and -1 below must drop out.
  findMedalIcon: (id: number) => (id >= 1 && id <= 3 ? `medal ${id}` : null),
  anchorMedalIcon: 'anchor',
}

const shown = (user: Badged) =>
  buildUserBadges(user, dressUp).map((badge) => ('level' in badge ? `level ${badge.level}` : badge.icon))

const vip = 'assets/images/vip/medal.png'

// Level 0 still earns a badge; a null level leaves medals only to a VIP.
test.each<[Badged, string[]]>([
  [{ level: 7, isVip: 1, isAnchor: 1, medalIds: [3, 1] }, ['anchor', vip, 'level 7', 'medal 3', 'medal 1']],
  [{ level: 0, isVip: 0, isAnchor: 0, medalIds: [] }, ['level 0']],
  [{ level: 7, medalIds: [0, 99, -1, 2] }, ['level 7', 'medal 2']],
  [{ isVip: true }, [vip]],
  [{ level: null, isVip: 1, medalIds: [1] }, [vip, 'medal 1']],
  [{ level: null, isVip: 0, isAnchor: 1, medalIds: [1, 2, 3] }, []],
])('%j earns %j', (user, badges) => {
  expect(shown(user)).toEqual(badges)
})
