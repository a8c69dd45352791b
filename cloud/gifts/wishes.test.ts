/*
 * Follows wishes from being made through the client to being filled by gifts, and checks both what
 * is stored and what a room hears. A resident with plenty of diamonds gives through `giveGift` or
 * `giveInRoom`, which both call `helpWish`. The order of gifts matters: the one that fills the
 * last of six wishes earns the frame, and turning the clock forward lets that frame run out.
 */
import { expect, test } from 'vitest'
import { createWishTask, deleteWishTask, fetchWishHelpRecords, fetchWishInfo } from '../../src/gift/wish/wishApi'
import { SendGiftInfo } from '../../src/models/gift'
import { DressupKind } from '../../src/models/shop'
import { WishModel } from '../../src/models/wish'
import { fetchDressupProps } from '../../src/wallet/dressUp/shopApi'
import { openTestRoom } from '../../testing/openTestRoom'
import { startTestCloud } from '../../testing/startTestCloud'
import { residentIds } from '../people/seededPeople'
import { turnForward } from '../residents/clock'
import { enter, liveRoom } from '../rooms/liveRoom'
import { DAY_MS } from '../time'
import { giftById } from './giftCatalogue'
import { giveGift } from './giveGift'
import { giveInRoom } from './giveInRoom'
import { updateRoomWishes } from './wishRecords'

const helper = residentIds[20]!

test('gifts fill the wishes of who gets them; all six earn a frame for a week', async () => {
  const { world, signIn } = await startTestCloud()
  const me = await signIn({ frameId: 2 })
  // Frame 2 has to be in the wardrobe: `endWishFrame` puts back only what is still owned, and
  // would otherwise leave 0.
  world.step(() => world.wardrobes.put([me.id, DressupKind.avatarFrame, 2], 0))
  for (const giftId of [1, 2, 3, 4, 5, 6]) expect((await createWishTask(giftId, 2, giftId)).isSuccess).toBe(true)
  world.step(() => world.people.change(helper, { diamonds: 10_000 }))
  const give = (id: number, count: number) =>
    world.step(() => giveGift(world, { from: helper, to: me.id, gift: giftById(id)!, count }))
  const task = async () => (await fetchWishInfo(me.id)).data!
  give(1, 1)
  give(2, 9)
  give(7, 1)
  // Gift 1 counts 1 of 2, the nine of gift 2 are cut to the target of 2, and gift 7 matches no
  // wish and changes nothing.
  expect((await task()).wishGifts.map((wish) => wish.currentCnt)).toEqual([1, 2, 0, 0, 0, 0])
  expect((await task()).wishGift?.gift.id).toBe(1)
  for (const id of [1, 3, 4, 5, 6]) give(id, 2)
  expect((await task()).wishTask.status).toBe('completed')
  expect(world.people.get(me.id)!.frameId).toBe(5)
  expect((await fetchDressupProps(DressupKind.avatarFrame)).data!.map(({ prop, isUse }) => [prop.id, isUse])).toEqual([
    [2, false],
    [5, true],
  ])
  expect(world.messages.values().map(({ data }) => data)).toContainEqual(expect.stringContaining('心愿头像框'))
  // Two gifts before and five after have counted, while gift 7 left no record. The newest comes
  // first, so the very first gift is at the end.
  const { data: records } = await fetchWishHelpRecords('helpedMe')
  expect(records!.map(({ user, gift, count }) => [user.userId, gift.id, count]).at(-1)).toEqual([helper, 1, 1])
  expect(records).toHaveLength(7)
  // `endWishFrame` is due one second before the seven days are over, so this turn reaches it.
  turnForward(world, 7 * DAY_MS)
  expect(world.people.get(me.id)!.frameId).toBe(2)
})

test('the frame is earned once a week, and stays on while one goes on earning it', async () => {
  const { world, entered, me } = await openTestRoom()
  const { messages, id, seats } = await entered()
  await seats.takeMic()
  world.step(() => {
    world.people.change(helper, { diamonds: 1_000_000 })
    enter(world, liveRoom(world, id), helper)
  })
  const give = (giftId: number) =>
    world.step(() =>
      giveInRoom(world, liveRoom(world, id), { from: helper, to: [me.id], gift: giftById(giftId)!, count: 1 }),
    )
  const fulfil = async (...giftIds: number[]) => {
    for (const giftId of giftIds) {
      await createWishTask(giftId, 1, Math.min(giftId, 6))
      give(giftId)
    }
  }
  const rewards = () => world.messages.values().filter(({ data }) => String(data).includes('心愿头像框')).length
  const frame = () => world.people.get(me.id)!.frameId
  await fulfil(1, 2, 3, 4, 5, 6)
  const { wishTask } = (await fetchWishInfo(me.id)).data!
  // With gift 7 in place of gift 6 all six are full again, but `wishRewards` already holds this
  // week, so no second notice is sent.
  await deleteWishTask(6, wishTask.id)
  await fulfil(7)
  expect(rewards()).toBe(1)
  // The gift comes first, and then the congratulations.
  const rows = () => messages.rows.value.map(({ data }) => data)
  await expect.poll(() => rows().filter((data) => data instanceof WishModel)).toHaveLength(7)
  expect(rows().findIndex((data) => data instanceof SendGiftInfo)).toBeLessThan(
    rows().findIndex((data) => data instanceof WishModel),
  )
  // Only the gift that earned the reward names no next wish. The others left no open wish either,
  // but name the helped one itself.
  expect(rows().filter((data) => data instanceof WishModel && !data.nextWishGift)).toHaveLength(1)

  // As in the next week.
  turnForward(world, 5 * DAY_MS)
  world.step(() => {
    // Week 0 makes `currentOf` start from 0 again and lets the reward be earned once more. Frame 5
    // is still on, so `giveReward` keeps the `frameBefore` of 0 stored here.
    world.wishRewards.put(me.id, { week: 0, frameBefore: 0 })
    for (const key of world.wishes.keys({ under: [me.id] })) world.wishes.change(key, { week: 0 })
  })
  for (const giftId of [1, 2, 3, 4, 5, 7]) give(giftId)
  expect(rewards()).toBe(2)
  // The second reward adds 7 days to the first 7, so the frame ends on day 14. On day 13 (5 + 8)
  // it is still on, as the first `endWishFrame` found another `until` and did nothing; by day 15
  // it is off.
  turnForward(world, 8 * DAY_MS)
  expect(frame()).toBe(5)
  turnForward(world, 2 * DAY_MS)
  expect(frame()).toBe(0)
})

test('a place and a gift are taken once, and 1,500 is the most', async () => {
  const { signIn } = await startTestCloud()
  const me = await signIn()
  const wish = async (giftId: number, count: number, sort: number) =>
    (await createWishTask(giftId, count, sort)).isSuccess
  // The calls run in order, and the first wish takes gift 1 and place 1. Each later one breaks a
  // single rule: above 1,500, below 1, place taken, gift taken, place beyond six.
  expect([
    await wish(1, 1500, 1),
    await wish(2, 1501, 2),
    await wish(2, 0, 2),
    await wish(2, 1, 1),
    await wish(1, 1, 2),
    await wish(2, 1, 7),
  ]).toEqual([true, false, false, false, false, false])
  const { wishTask } = (await fetchWishInfo(me.id)).data!
  expect((await deleteWishTask(1, wishTask.id)).isSuccess).toBe(true)
  expect((await fetchWishInfo(me.id)).data!.wishGifts).toEqual([])
})

test('a room hears how near its wishes are, and which one comes next', async () => {
  const { world, entered, me } = await openTestRoom()
  const { wishes, messages, id, seats } = await entered()
  const wisher = residentIds[2]!
  const shown = () => wishes.wishes.value!.find(({ user }) => user.userId === wisher)!.wishGift!
  await expect.poll(() => wishes.wishes.value).toHaveLength(1)
  expect([world.whereabouts.get(wisher), shown().gift.id]).toEqual([id, 2])
  world.step(() => world.people.change(helper, { diamonds: 10_000_000 }))
  const give = (giftId: number, count: number) =>
    world.step(() => giveGift(world, { from: helper, to: wisher, gift: giftById(giftId)!, count }))
  give(2, 7)
  await expect.poll(() => shown().currentCnt).toBe(7)
  // 7 + 92 make 99, which fills this wish, so the room moves on to the next open one, gift 5.
  give(2, 92)
  await expect.poll(() => shown().gift.id).toBe(5)

  // Those of who is looked at are filled as well, and the frame that they earn is on their seat at once.
  expect((await wishes.loadWishInfo(wisher)).data?.wishGifts[1]?.isFulfilled).toBe(false)
  for (const giftId of [5, 6, 8, 9, 10]) give(giftId, 99)
  await expect.poll(() => wishes.userWish.value!.data!.wishTask.status).toBe('completed')
  expect(wishes.userWish.value!.data!.wishGifts.every(({ isFulfilled }) => isFulfilled)).toBe(true)
  await expect.poll(() => seats.seatOfUser(wisher)?.user?.avatarFrameId).toBe(5)

  // Whoever comes in brings their own along.
  world.step(() => {
    // Writing the wish tells nobody; the room hears of it through `updateRoomWishes`.
    world.wishes.put([me.id, 1], { giftId: 1, target: 5, current: 0, week: 0 })
    updateRoomWishes(world, me.id, id)
  })
  await expect.poll(() => wishes.wishes.value).toHaveLength(2)
  // One of one: that is not all six.
  const rows = () => messages.rows.value.map(({ data }) => (data as WishModel | null)?.nextWishGift?.gift.id)
  // Five of five fill the only wish. `areAllFull` wants six, so there is no reward, and with no
  // open wish left the next one named is gift 1 itself.
  world.step(() => giveGift(world, { from: helper, to: me.id, gift: giftById(1)!, count: 5 }))
  await expect.poll(rows).toContain(1)
})
