/*
 * Lets people set wishes for gifts, and shows them to the room. Each wish sits under its person
 * and a place from 1 to 6, and the routes read and write that table directly. After a change is
 * stored, `tellWishes` sends the room a fresh list. What arrives for a wish is counted elsewhere,
 * and this code reads back the help records which that leaves.
 */
import { int } from '../../src/models/Model'
import { WishHistoryModel } from '../../src/models/wish'
import { userInfoOf } from '../people/people'
import { residentIds } from '../people/seededPeople'
import { answer, type CloudModule, refuse } from '../server/http'
import { limitEach } from '../server/limitEach'
import { weekNow } from '../time'
import { giftById } from './giftCatalogue'
import { endWishFrame } from './helpWish'
import { type HelpSide, MOST_WISHES, tellWishes, wishesIn, wishesOf, wishModelOf } from './wishRecords'

/**
 * The refusal in `create` spells this number out, so the two must change together.
 */
const MOST_GIFTS = 1500
const MOST_RECORDS = 50

/** Residents who sit in rooms of a new world, by their place among the residents, and the gifts they wish for. */
const SEEDED: [resident: number, giftIds: number[]][] = [
  [2, [2, 5, 6, 8, 9, 10]],
  [11, [1, 3, 7]],
]

/** Gifts that people wish for, and who gave them. `wishing.ts` counts what arrives. */
export const wishes: CloudModule = {
  tables: ['wishes', 'wishHelps', 'wishRewards'],

  seed(world) {
    for (const [resident, giftIds] of SEEDED) {
      for (const [at, giftId] of giftIds.entries()) {
        // Targets repeat as 99, 10, 5 while `current` follows the place. Resident 2's first wish
        // starts at 0 of 99, and the sixth at 5 of 5, already full.
        const wish = { giftId, target: [99, 10, 5][at % 3]!, current: at, week: weekNow() }
        world.wishes.put([residentIds[resident]!, at + 1], wish)
      }
    }
  },

  serve(api, world) {
    api.get('/v1/room/wish_task/info', { user_id: int }, (_, { userId }) => {
      const person = world.people.get(userId)
      return person ? answer(wishModelOf(world, person)) : refuse('用户不存在')
    })

    api.get('/v1/room/wish_task/list', { room_id: int }, (_, { roomId }) => answer(wishesIn(world, roomId)))

    const checkPace = limitEach(20, 10_000)
    const wished = { gift_id: int, target_cnt: int, sort: int }
    api.post('/v1/room/wish_task/create', wished, (me, { giftId, targetCnt: target, sort }) => {
      // An unknown gift and one with a price of 0 are both refused here.
      if (!giftById(giftId)?.price) return refuse('礼物不存在')
      if (!(target >= 1 && target <= MOST_GIFTS)) return refuse('数量不能超过1500')
      // `put` would overwrite a wish that already holds this place, hence the check.
      if (!(sort >= 1 && sort <= MOST_WISHES) || world.wishes.has([me.id, sort])) return refuse('这里已经有心愿了')
      // Deleting, like counting a gift, takes the first wish with that gift id, so a second one
      // for the same gift would never be reached.
      if (wishesOf(world, me.id).some(([, wish]) => wish.giftId === giftId)) {
        return refuse('该礼物已经设置过了，请换其他礼物吧')
      }
      // Comes after the checks, so requests refused above don't count towards the pace.
      checkPace(me.id)
      world.wishes.put([me.id, sort], { giftId, target, current: 0, week: weekNow() })
      tellWishes(world, me.id)
      return answer()
    })

    api.post('/v1/room/wish_task/delete', { gift_id: int, task_id: int }, (me, { giftId, taskId }) => {
      const found = wishesOf(world, me.id).find(([, wish]) => wish.giftId === giftId)
      // The task id is the week's number, so a delete sent from last week's view is refused.
      if (!found || taskId !== weekNow()) return refuse('心愿不存在')
      world.wishes.remove(found[0])
      tellWishes(world, me.id)
      return answer()
    })

    api.get('/v1/room/wish_task/help_records', { scene: int }, (me, { scene }) => {
      const side: HelpSide = scene === 1 ? 'helped' : 'helpedMe'
      const helps = world.wishHelps.values({ under: [me.id, side], isReversed: true, limit: MOST_RECORDS })
      const records = helps.map(({ person, giftId, count, at }) =>
        WishHistoryModel.whole({
          user: userInfoOf(world.people.get(person)!),
          gift: giftById(giftId)!,
          count,
          createTimestamp: at,
        }),
      )
      return answer({ help_records: records })
    })
  },

  deeds: { endWishFrame },
}
