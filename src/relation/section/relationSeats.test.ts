/*
 * Checks which seats `relationSeats` lays out, and in what order, by joining their kinds into one
 * line of words per case.
 */
import { expect, test } from 'vitest'
import { CP_TYPE_ID, RsInfoModel, RsPersonalDetailModel } from '../../models/intimacy'
import { relationSeats } from './relationSeats'

// Relations, invitations (those for a CP are shown elsewhere), free seats, whose page, and what the seats show.
test.each([
  [2, [], 5, true, 'relation relation empty'],
  [3, [], 5, true, 'relation relation relation empty empty empty'],
  [0, [], 1, false, 'empty'],
  [1, [2, CP_TYPE_ID], 1, true, 'relation inviting empty'],
  [3, [], 0, true, 'relation relation relation unlock'],
  [3, [], 0, false, 'relation relation relation empty'],
])('%i relations, invitations %j and %i free seats', (relations, asked, seatAvailableCnt, isOwn, shown) => {
  const detail = RsPersonalDetailModel.of({
    relationList: Array.from({ length: relations }, () => RsInfoModel.of({ relationTypeId: 2 })),
    inviteList: asked.map((relationTypeId) => RsInfoModel.of({ relationTypeId })),
    seatAvailableCnt,
  })
  // Of 5 free seats, 2 relations leave room for 3 - 2 % 3 = 1 in their row; 3 relations fill it,
  // so 3 - 0 = 3 empty seats follow.
  expect(
    relationSeats(detail, isOwn)
      .map(({ kind }) => kind)
      .join(' '),
  ).toBe(shown)
})
