import { CP_TYPE_ID, type RsInfoModel, type RsPersonalDetailModel } from '../../models/intimacy'

/** What one seat shows. `unlock`: one more can be bought. */
export type RelationSeat =
  { kind: 'relation' | 'inviting'; info: RsInfoModel } | { kind: 'empty' | 'unlock'; info?: undefined }

const ROW = 3

/** The seats of somebody's relations: free ones fill the last row, or are one row of their own. */
export function relationSeats(detail: RsPersonalDetailModel | null, isOwn: boolean): RelationSeat[] {
  if (!detail) return []
  const { relationList, inviteList, seatAvailableCnt: free } = detail
  const taken: RelationSeat[] = [
    ...relationList.map((info) => ({ kind: 'relation' as const, info })),
    // `CpCard` shows who was asked to become the CP.
    ...inviteList
      .filter((one) => one.relationTypeId !== CP_TYPE_ID)
      .map((info) => ({ kind: 'inviting' as const, info })),
  ]
  if (free <= 0) return [...taken, { kind: isOwn ? 'unlock' : 'empty' }]
  const shown = Math.min(free, ROW - (taken.length % ROW))
  return [...taken, ...Array.from({ length: shown }, () => ({ kind: 'empty' as const }))]
}
