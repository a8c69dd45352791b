/*
 * Checks the six-field sender text in both directions, and what reading makes of absent, short or
 * garbled text.
 */
import { expect, test } from 'vitest'
import { readSenderInfo, writeSenderInfo } from './senderInfo'
import { MineInfoModel, MineVipModel } from './session'

const vip = MineVipModel.of({ isVip: 1, expireTimestamp: 60_000 })
const mine = MineInfoModel.of({ avatarFrameId: 12, medalIds: [3, 7], level: 15, chatBubbleId: 4, vip })

test('a comment tells how its writer looks', () => {
  expect(writeSenderInfo(mine, 1, 59_000)).toBe('12|3,7|1|15|4|1')
  expect(writeSenderInfo(null, null, 0)).toBe('|||||0')
  expect(readSenderInfo('12|3,7|5|15|4|1')).toEqual({
    avatarFrameId: 12,
    medalIds: [3, 7],
    isAnchor: true,
    level: 15,
    chatBubbleId: 4,
    isVip: true,
  })
})

// Five fields are too few and give null. A garbled medal becomes 0 but keeps its place, so `3,x,7`
// reads as 3, 0, 7, while a garbled level gives null.
test.each([
  [null, null],
  ['1|2|3|4|5', null],
  ['|||||0', { avatarFrameId: 0, medalIds: [], isAnchor: false, level: null, chatBubbleId: 0, isVip: false }],
  [
    'x|3,x,7|x|x|x|true',
    { avatarFrameId: 0, medalIds: [3, 0, 7], isAnchor: false, level: null, chatBubbleId: 0, isVip: false },
  ],
])('%s reads as %o', (text, info) => expect(readSenderInfo(text)).toEqual(info))
