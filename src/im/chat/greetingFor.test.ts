/*
 * Tests which kind of greeting a first text becomes, depending on the message before it and on the
 * scene. Each row ends with the expected `type`, `toType` and first mark; the icons at the corners
 * have to follow from the type.
 */
import { expect, test } from 'vitest'
import { ElementType, ImMessage } from '../../models/im'
import { FATE_SCENE, greetingFor } from './greetingFor'

const ME = 5001
const HOUR_MS = 3_600_000

const from = (sender: number, hoursAgo: number, data?: object) =>
  ImMessage.of({
    sender,
    time: Date.now() - hoursAgo * HOUR_MS,
    ...(data && { elementType: ElementType.custom, data: JSON.stringify({ cmd: 'accessory_text', data }) }),
  })
/**
 * Named as in the raw payload, which `greetingFor` reads directly: `to_type`, not `toType`.
 */
const balloon = { type: 3, to_type: 0 }

// A balloon 23 hours old is answered in kind, even in the fate scene; at 24 hours the age is no
// longer below a day, so type 4 comes out.
test.each([
  ['nobody has written yet', null, null, [4, null, true]],
  ['from fate matching', null, FATE_SCENE, [5, null, true]],
  ['after own words', from(ME, 1, balloon), null, [4, null, false]],
  ['after a plain text', from(2, 1), null, [4, 0, false]],
  ['to a balloon of today', from(2, 23, balloon), FATE_SCENE, [3, 0, false]],
  ['to a balloon of yesterday', from(2, 24, balloon), null, [4, 0, false]],
  ['to an answer to a balloon', from(2, 1, { type: 3, to_type: 3 }), null, [4, 3, false]],
  ['to a fate greeting', from(2, 1, { type: 5, is_first_manual_msg: true }), null, [4, 0, false]],
  ['to something that cannot be read', from(2, 1).with({ elementType: 2, data: '{' }), null, [4, 0, false]],
])('first words %s', (_, before, scene, [type, toType, isFirstManualMsg]) => {
  const greeting = greetingFor('你好', { before, scene, ownId: ME })
  expect(greeting).toMatchObject({ text: '你好', type, toType, isFirstManualMsg })
  const corner = type === 3 ? 'corner_balloon' : 'corner_hi'
  expect([greeting.leftCornerIcon, greeting.rightCornerIcon]).toEqual([
    expect.stringContaining(corner),
    expect.stringContaining(corner),
  ])
})
