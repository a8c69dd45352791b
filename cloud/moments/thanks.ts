/*
 * Lets somebody thank a person who liked their moment or comment, once for each like. The route
 * looks up the liked record, refuses unless it is the caller's own and the other person exists and
 * passes the visibility check, marks the like as thanked, and then sends that person a chat card.
 */
import { MomentLikeReaction } from '../../src/models/chatKinds'
import { int } from '../../src/models/Model'
import { MomentNoticeTarget } from '../../src/models/momentNotice'
import { sayFor } from '../messages/say'
import { type Api, answer, refuse } from '../server/http'
import type { World } from '../World'
import { MomentNotices } from './MomentNotices'
import { momentsShownTo } from './momentsShownTo'
import { isComment } from './records'
import { Square } from './Square'

/** Whoever was told of a like can thank for it: both find a card in their chat. */
export function serveThanks(api: Api, world: World) {
  const square = new Square(world)
  const notices = new MomentNotices(world)
  const thanks = { target_type: int, item_id: int, operator_id: int }

  api.post('/v1/interaction/thank', thanks, (me, { targetType, itemId, operatorId }) => {
    const isOnMoment = targetType === MomentNoticeTarget.moment
    const liked = isOnMoment ? square.momentFor(me.id, itemId) : square.commentFor(me.id, itemId)
    const fan = world.people.get(operatorId)
    if (liked?.by !== me.id || !fan || !square.maySee(me.id, fan.id)) return refuse('内容已经被删除')
    // Marked before the card is sent, so a repeated request ends here and sends no second card.
    if (!notices.markThanked(liked, fan.id)) return refuse('已经感谢过了')
    // The card carries a moment, so a liked comment leads to the moment it belongs to.
    const moment = isComment(liked) ? world.moments.get(liked.momentId)! : liked
    sayFor(
      world,
      me.id,
      fan.id,
      'moment_like_reaction',
      MomentLikeReaction.whole({ moment: momentsShownTo(world, fan).moment(moment) }),
    )
    return answer()
  })
}
