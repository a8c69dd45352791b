import { SeatQuote } from '../../models/intimacy'
import { int, map, maybe } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'

export const fetchRelationApplyCheck = (userId: number, typeId: number) =>
  AppRequest.ask('/api/intimacy/v1/relation/apply_check', { data: { target_uid: userId, relation_type_id: typeId } })

/** What one more seat would cost. */
export const fetchSeatBuyCheck = (userId: number) =>
  AppRequest.ask('/api/intimacy/v1/relation/seat/buy_check', { data: { target_uid: userId }, as: SeatQuote })

/** Answers with the diamonds that are left. */
export const buyRelationSeat = () =>
  AppRequest.post('/api/intimacy/v1/relation/seat/buy', {
    countsOnce: '解锁关系位',
    as: maybe(int),
    dataKey: 'diamond_balance',
  })

interface Invitation {
  userId: number
  typeId: number
  propId: number
  content: string
}

/** The ring leaves the backpack: a request that is repeated after a lost answer must count once. */
export const sendInvitation = ({ userId, typeId, propId, content }: Invitation) =>
  AppRequest.post('/api/intimacy/v1/relation/invite', {
    data: { target_uid: userId, relation_type_id: typeId, prop_id: propId, content },
    countsOnce: '关系申请',
    as: map,
  })
