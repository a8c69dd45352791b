/*
 * Turns a room gift into payment, charm and news for everybody inside. Receivers are checked
 * first, then `payAndHandOver` moves the diamonds, then charm is raised and the room is told, and
 * wishes are counted last. Refusals are thrown, so it has to run within a step that is undone by
 * them.
 */
import type { SendGiftResultModel } from '../../src/models/gift'
import { tell } from '../rooms/liveRoom'
import type { Room } from '../rooms/Room'
import { charmOf } from '../rooms/records'
import { refuse } from '../server/http'
import type { World } from '../World'
import { takeFreeGift } from './freeGift'
import { type Giving, giftMessageOf, payAndHandOver } from './giveGift'
import { giftUserOf } from './givenGifts'
import { helpWish } from './helpWish'

/** Gives a gift to people on the seats of a room, or to its owner. Everybody inside is told, and sees their charm. */
export function giveInRoom(world: World, room: Room, giving: Giving): SendGiftResultModel {
  const { from, gift, count } = giving
  // Somebody named twice gets the gift once, and is paid for once.
  const to = [...new Set(giving.to)]
  if (to.length === 0) throw refuse('请选择收礼人')
  const { ownerId } = world.rooms.get(room.id)!
  if (to.some((id) => id !== ownerId && !room.isSeated(id))) throw refuse('当前用户不在麦上')
  if (gift.isFree) takeFreeGift(world, room.id, from, count * to.length)

  // Has to be read before paying, because `payAndHandOver` notes a paid gift in `sentGifts`.
  const isFirst = world.sentGifts.keys({ under: [from], limit: 1 }).length === 0
  const result = payAndHandOver(world, { ...giving, to })
  const receivers = to.map((id) => {
    // Adds to the charm so far: three gifts of charm 5 turn 10 into 25.
    const charmValue = charmOf(world, room.id, id) + gift.charmValue * count
    world.charms.put([room.id, id], charmValue)
    return giftUserOf(world.people.get(id)!).with({ charmValue })
  })
  const message = giftMessageOf(world, from, receivers, gift, count)
  tell(
    world,
    room,
    'room_give_gift',
    message.with({ roomId: room.id, sceneType: 2, sceneId: room.id, firstGift: isFirst }),
  )
  for (const id of to) helpWish(world, from, id, gift, count)
  return result
}
