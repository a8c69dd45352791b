import type { GiftInfoModel } from '../../src/models/gift'
import { int } from '../../src/models/Model'
import type { RoomDataOf } from '../../src/models/roomKinds'
import { WishGiftModel, WishHistoryModel, WishModel, WishTaskModel, WishTasks } from '../../src/models/wish'
import { answer, refuse, type Subject } from '../http'
import { type Person, userInfoOf } from '../people'
import { later } from '../residents/later'
import { liveRoom, tell } from '../rooms/live'
import { residentIds } from '../seededPeople'
import type { Table } from '../store/Table'
import { DAY_MS, dayOf } from '../time'
import { newId, type World } from '../World'
import { giftById, spoken } from './catalogue'

interface Wish {
  giftId: number
  target: number
  /** How many came in which week. */
  current: number
  week: number
}

interface Help {
  /** The other of the two. */
  person: number
  giftId: number
  count: number
  at: number
}
type Side = 'helpedMe' | 'helped'

declare module '../World' {
  interface World {
    wishes: Table<Wish, [person: number, sort: number]>
    wishHelps: Table<Help, [person: number, side: Side, id: number]>
  }
}
declare module '../residents/later' {
  interface Deeds {
    endWishFrame: { person: number; before: number }
  }
}

export const PLACES = 6
const MOST = 1500
const MOST_RECORDS = 50
/** What all six together earn, for a week. */
const REWARD_FRAME = 5

// The first day of all was a Thursday: weeks begin on Mondays.
const weekNow = () => Math.floor((dayOf() + 3) / 7)
function endOfWeek(): number {
  const day = new Date(new Date().setHours(0, 0, 0, 0))
  return day.setDate(day.getDate() + 7 - ((day.getDay() + 6) % 7))
}

const currentOf = (wish: Readonly<Wish>) => (wish.week === weekNow() ? wish.current : 0)
const isFull = (wish: Readonly<Wish>) => currentOf(wish) >= wish.target

const wishesOf = (world: World, id: number) => world.wishes.entries({ under: [id] })
const areAllFull = (world: World, id: number) => {
  const wishes = wishesOf(world, id)
  return wishes.length === PLACES && wishes.every(([, wish]) => isFull(wish))
}

function wishModelOf(world: World, person: Readonly<Person>): WishModel {
  const wishGifts = wishesOf(world, person.id).map(([[, sort], wish]) =>
    WishGiftModel.of({
      gift: spoken(giftById(wish.giftId)!),
      sort,
      currentCnt: currentOf(wish),
      targetCnt: wish.target,
    }),
  )
  const open = wishGifts.filter((wish) => !wish.isFulfilled)
  return WishModel.of({
    user: userInfoOf(person),
    wishTask: WishTaskModel.of({
      id: weekNow(),
      expireTime: endOfWeek(),
      status: areAllFull(world, person.id) ? 'completed' : 'underway',
      rewardIcon: `cloud:/pictures/frame/${REWARD_FRAME}.svg`,
    }),
    wishGift: open[0] ?? wishGifts.at(-1),
    nextWishGift: open[1],
    wishGifts,
  })
}

/** The room that somebody is in hears what concerns their wishes. */
function tellRoomOf<C extends 'wish_tasks_update' | 'wish_gift_process'>(
  world: World,
  person: number,
  cmd: C,
  data: (room: number) => RoomDataOf<C>,
) {
  const room = world.whereabouts.get(person)
  if (room) tell(world, liveRoom(world, room), cmd, data(room))
}

const tasksIn = (world: World, room: number): WishModel[] =>
  [...liveRoom(world, room).inside]
    .filter((id) => world.wishes.count({ under: [id] }) > 0)
    .map((id) => wishModelOf(world, world.people.get(id)!))

const tellTasks = (world: World, person: number) =>
  tellRoomOf(world, person, 'wish_tasks_update', (room) => WishTasks.of({ wishTasks: tasksIn(world, room) }))

/** How a wish that was just helped stands, and which other one is to be helped now; none is once all are fulfilled. */
function processOf(world: World, from: number, to: number, giftId: number): WishModel {
  const wishes = wishModelOf(world, world.people.get(to)!)
  const helped = wishes.wishGifts!.find((wish) => wish.gift.id === giftId)!
  const current = wishes.wishGifts!.find((wish) => !wish.isFulfilled)
  return wishes.with({
    sender: userInfoOf(world.people.get(from)!),
    wishGift: helped,
    nextWishGift: current && current !== helped ? current : null,
    wishGifts: null,
  })
}

/** A gift that its receiver has wished for counts there as well, and all six together earn a frame. */
export function helpWish(world: World, from: number, to: number, gift: GiftInfoModel, count: number) {
  const found = wishesOf(world, to).find(([, wish]) => wish.giftId === gift.id)
  if (!found || isFull(found[1])) return
  const [key, wish] = found
  const current = Math.min(wish.target, currentOf(wish) + count)
  world.wishes.put(key, { ...wish, current, week: weekNow() })
  const help = { giftId: gift.id, count, at: Date.now() }
  const id = newId(world)
  world.wishHelps.put([to, 'helpedMe', id], { ...help, person: from })
  world.wishHelps.put([from, 'helped', id], { ...help, person: to })
  tellRoomOf(world, to, 'wish_gift_process', () => processOf(world, from, to, gift.id))
  if (!areAllFull(world, to)) return
  const { frameId: before } = world.people.get(to)!
  world.people.change(to, { frameId: REWARD_FRAME })
  if (before !== REWARD_FRAME) later(world, 7 * DAY_MS, 'endWishFrame', { person: to, before })
}

/** Hosts of the rooms that are open on the first day, by their place among the residents, and what they would like. */
const SEEDED: [host: number, giftIds: number[]][] = [
  [1, [2, 5, 6, 8, 9, 10]],
  [11, [1, 3, 7]],
]

/** What people would like to get, and who helped them to it. */
export const wishes: Subject = {
  tables: ['wishes', 'wishHelps'],

  seed(world) {
    for (const [host, giftIds] of SEEDED) {
      for (const [at, giftId] of giftIds.entries()) {
        const wish = { giftId, target: [99, 10, 5][at % 3]!, current: at, week: weekNow() }
        world.wishes.put([residentIds[host]!, at + 1], wish)
      }
    }
  },

  serve(api, world) {
    api.get('/v1/room/wish_task/info', { user_id: int }, (_, { userId }) => {
      const person = world.people.get(userId)
      return person ? answer(wishModelOf(world, person)) : refuse('用户不存在')
    })

    api.get('/v1/room/wish_task/list', { room_id: int }, (_, { roomId }) =>
      answer(WishTasks.of({ wishTasks: world.rooms.has(roomId) ? tasksIn(world, roomId) : [] })),
    )

    const wished = { gift_id: int, target_cnt: int, sort: int }
    api.post('/v1/room/wish_task/create', wished, (me, { giftId, targetCnt: target, sort }) => {
      if (!giftById(giftId)?.price) return refuse('礼物不存在')
      if (!(target >= 1 && target <= MOST)) return refuse('数量不能超过1500')
      if (!(sort >= 1 && sort <= PLACES) || world.wishes.has([me.id, sort])) return refuse('这里已经有心愿了')
      if (wishesOf(world, me.id).some(([, wish]) => wish.giftId === giftId)) {
        return refuse('该礼物已经设置过了，请换其他礼物吧')
      }
      world.wishes.put([me.id, sort], { giftId, target, current: 0, week: weekNow() })
      tellTasks(world, me.id)
      return answer()
    })

    api.post('/v1/room/wish_task/delete', { gift_id: int, task_id: int }, (me, { giftId, taskId }) => {
      const found = wishesOf(world, me.id).find(([, wish]) => wish.giftId === giftId)
      if (!found || taskId !== weekNow()) return refuse('心愿不存在')
      world.wishes.remove(found[0])
      tellTasks(world, me.id)
      return answer()
    })

    api.get('/v1/room/wish_task/help_records', { scene: int }, (me, { scene }) => {
      const side: Side = scene === 1 ? 'helped' : 'helpedMe'
      const helps = world.wishHelps.values({ under: [me.id, side], isReversed: true, limit: MOST_RECORDS })
      const records = helps.map(({ person, giftId, count, at }) =>
        WishHistoryModel.of({
          user: userInfoOf(world.people.get(person)!),
          gift: spoken(giftById(giftId)!),
          count,
          createTimestamp: at,
        }),
      )
      return answer({ help_records: records })
    })
  },

  deeds: {
    endWishFrame(world, { person, before }) {
      if (world.people.get(person)?.frameId === REWARD_FRAME) world.people.change(person, { frameId: before })
    },
  },
}
